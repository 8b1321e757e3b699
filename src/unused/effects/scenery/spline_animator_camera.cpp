/*
 * Moves its object along the spline with time and turns it towards the point that lies
 * targetOffSet further on.
 */
#include "unused/effects/scenery/spline_animator_camera.h"

#include "engine/core/time.h"

namespace Orvale {

using engine::Time, engine::Vec3;

DESCRIBE(SplineAnimatorCamera, spline, speed, targetOffSet, passedTime, wrapMode)

void SplineAnimatorCamera::OnFrame() {
    // Default counts as Loop here, so that 1.25 becomes 0.25.
    const engine::WrapMode mode = wrapMode == engine::WrapMode::Default ? engine::WrapMode::Loop : wrapMode;
    // The sum is kept unwrapped; wrapping is done afresh for each of the two places.
    passedTime += Time::Delta() * speed;
    SetPosition(spline->PositionAt(Wrap(passedTime, 1, mode)) + Vec3::Up());
    Object().LookAt(spline->PositionAt(Wrap(passedTime + targetOffSet, 1, mode)));
}

}  // namespace Orvale
