#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Lies over the whole screen and takes all touches, for as long as an animation needs it. It never gets in
// the way of a player who hasn't won a mission yet.
class BlockRayCast : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Block(float dT);  // real seconds; a shorter block never ends a longer one

private:
    void OnFrame() override;

    static constexpr float kUsualLength = 0.35f;
    float t = 1;  // when the block began
    float deltaTime = kUsualLength;
};

}  // namespace Orvale
