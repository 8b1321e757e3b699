#pragma once

#include "effects/beams/jagged_line.h"

namespace Orvale {

// Lightning from head to head, with twice as many bends.
class ZeusChainEffect final : public JaggedLine {
    DESCRIBED(JaggedLine)
public:
    static void Strike(engine::Vec3 from, engine::Vec3 to);  // plays one
    void StartAction(engine::Vec3 begin, engine::Vec3 end);  // places in the world

private:
    bool IsStraight(int displacement) const override {
        return displacement == 0 || static_cast<float>(displacement) < DistanceOffet;
    }

    float DistanceOffet = 0.5f;
};

}  // namespace Orvale
