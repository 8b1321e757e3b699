#pragma once

#include "engine/animation/spline.h"
#include "engine/animation/wrap_mode.h"

namespace Orvale {

// Rides a metre above a spline, and looks ahead.
class SplineAnimatorCamera : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    engine::Ref<engine::Spline> spline;
    float speed = 1, targetOffSet = 0, passedTime = 0;  // in parts of the spline
    engine::WrapMode wrapMode = engine::WrapMode::Once;
};

}  // namespace Orvale
