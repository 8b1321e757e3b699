#pragma once

#include "engine/animation/spline.h"

namespace Orvale {

// A body that a spline pulls, by the inverse square of their distance.
class SplineAnimatorGravity : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnPhysicsStep() override;

    engine::Ref<engine::Spline> spline;
    float gravityConstant = 9.81f;
    int iterations = 5;
};

}  // namespace Orvale
