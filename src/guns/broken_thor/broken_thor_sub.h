#pragma once

#include "guns/broken_thor/broken_thor_ray_base.h"

namespace Orvale {

// While the player fires the lightning gun, all its rays join to one beam. If a wall throws this beam back, a
// BrokenThorSub starts at the wall for each ray of the gun (BrokenThorRayMain).
class BrokenThorSub final : public BrokenThorRayBase {
public:
    using BrokenThorRayBase::BrokenThorRayBase;

    // Called in each frame in which a wall throws the beam back. `mainEnd` is where the beam ended before.
    void Reflect(bool handsOver, Vec3 surfaceNormal, Vec3 mainEnd);
    void Update(Vec3 muzzle, Vec3 reflectPoint);

private:
    Probe Wander(Vec3 start) override;
    void Randomize() override;

    Vec3 normal;            // of the wall
    engine::Rotation quat;  // turns Vec3::Forward() into `normal`
    float reflAngle = 0;    // degrees by which a wandering ray turns back towards the wall
};

}  // namespace Orvale
