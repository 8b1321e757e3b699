#pragma once

#include "effects/beams/jagged_line.h"

namespace Orvale {

// The lightning that the skill Zeus and yellow crystals (skills/pickups/crystals.h) send into the heads of
// enemies. It has twice as many bends as a usual JaggedLine.
class ZeusChainEffect final : public JaggedLine {
    DESCRIBED(JaggedLine)
public:
    static void Strike(engine::Vec3 from, engine::Vec3 to);  // makes a new flash between two places
    // In contrast to JaggedLine::StartAction, this function takes places in the world.
    void StartAction(engine::Vec3 begin, engine::Vec3 end);

private:
    bool IsStraight(int displacement) const override {
        return displacement == 0 || static_cast<float>(displacement) < DistanceOffet;
    }

    float DistanceOffet = 0.5f;  // a piece with a smaller displacement gets no further bend
};

}  // namespace Orvale
