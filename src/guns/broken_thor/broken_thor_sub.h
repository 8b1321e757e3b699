#pragma once

#include "guns/broken_thor/broken_thor_ray_base.h"

namespace Orvale {

// While the player fires the lightning gun, all its rays join to one beam. If a wall throws this beam back, a
// BrokenThorSub starts at the wall for each ray of the gun (BrokenThorRayMain).
class BrokenThorSub final : public BrokenThorRayBase {
public:
    using BrokenThorRayBase::BrokenThorRayBase;

    // Called in each frame in which a wall throws the beam back. `mainEnd` is where the beam ended before.
    // With `handsOver` the ray moves from there to its place at the wall.
    void Reflect(bool handsOver, Vec3 surfaceNormal, Vec3 mainEnd);
    void Update(Vec3 muzzle, Vec3 reflectPoint);  // draws the ray, and hurts its target

private:
    Probe Wander(Vec3 start) override;
    void Randomize() override;

    Vec3 normal;            // the wall's normal
    engine::Rotation quat;  // turns Vec3::Forward() into `normal`
    float reflAngle = 0;    // degrees by which a wandering ray turns back towards the wall
};

}  // namespace Orvale
