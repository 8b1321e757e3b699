/*
 * In each physics step finds the nearest place on the spline and pulls the body towards it.
 */
#include "unused/effects/scenery/spline_animator_gravity.h"

#include "engine/physics/rigid_body.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(SplineAnimatorGravity, spline, gravityConstant, iterations)

void SplineAnimatorGravity::OnPhysicsStep() {
    const auto body = Get<engine::RigidBody>();
    if (!body || !spline) return;
    const Vec3 way = spline->PositionAt(spline->NearestPlace(Position(), iterations)) - Position();
    // On the spline itself there is no direction to pull in, and the division below would be by
    // zero.
    if (way == Vec3{}) return;
    // The mass cancels out of the acceleration: with a constant of 9.81 it is about 2.45 at
    // distance 2.
    body->ApplyForce(way.Normalized() * (gravityConstant * body->Mass() / way.SquaredLength()));
}

}  // namespace Orvale
