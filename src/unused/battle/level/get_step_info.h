/*
 * Declares a component of plain numbers for one step, which are filled in through their
 * description.
 */
#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Notes on a stand point.
class GetStepInfo : public engine::Component {
    DESCRIBED(engine::Component)
    void OnCreate() override;

    int stepIndex = 0;
    float positionX = 0, positionY = 0, positionZ = 0, orientationY = 0, orientationOffsetY = 0;
    float quickTurnL = 0, quickTurnM = 0, quickTurnR = 0;
    // Each limit is a pair of numbers, unlike the single values above.
    engine::Vec2 rotationLimitX, rotationLimitY;
};

}  // namespace Orvale
