#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// An invisible object over the whole screen that blocks all touches for a moment, for example while an
// animation plays. Before the player has won his first mission, it never blocks anything.
class BlockRayCast : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Block(float dT);  // for `dT` real seconds; a shorter block doesn't end a longer one

private:
    void OnFrame() override;

    static constexpr float kUsualLength = 0.35f;  // real seconds; `deltaTime` between two blocks
    float t = 1;                                  // the real time at which the block began
    float deltaTime = kUsualLength;               // how long the block lasts
};

}  // namespace Orvale
