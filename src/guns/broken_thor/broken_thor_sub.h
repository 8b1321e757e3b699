#pragma once

#include "guns/broken_thor/broken_thor_ray_base.h"

namespace Orvale {

// A ray that starts at the wall that throws the focused beam back. Each BrokenThorRayMain has one.
class BrokenThorSub final : public BrokenThorRayBase {
public:
    using BrokenThorRayBase::BrokenThorRayBase;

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
