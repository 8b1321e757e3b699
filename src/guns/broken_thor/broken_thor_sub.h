#pragma once

#include "guns/broken_thor/broken_thor_ray_base.h"

namespace Orvale {

// Springs from the wall that throws the focused beam back.
class BrokenThorSub final : public BrokenThorRayBase {
public:
    using BrokenThorRayBase::BrokenThorRayBase;

    void Reflect(bool handsOver, Vec3 surfaceNormal, Vec3 mainEnd);
    void Update(Vec3 muzzle, Vec3 reflectPoint);

private:
    Probe Wander(Vec3 start) override;
    void Randomize() override;

    engine::Rotation quat;  // out of the wall
    Vec3 normal;
    float reflAngle = 0;
};

}  // namespace Orvale
