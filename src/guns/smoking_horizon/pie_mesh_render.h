#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// A fan of points ahead of a gun. The gun sends a ray to each of them. This class draws nothing.
class PieMeshRender : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void StartShoot();  // to be called in each frame in which the gun fires
    void StopShoot();   // sets all points to zero
    const std::vector<engine::Vec3>& HitTargets() const { return _hitTargets; }
    int RayCount() const { return _resolution + 1; }
    engine::Vec3 FirePos() const { return _firePos->Position(); }

private:
    void GenerateCircleMesh();  // calculates `_hitTargets`; no mesh is made

    engine::Ref<engine::SceneObject> _firePos;
    int _resolution = 5;                    // the number of gaps between the rays
    float _radius = 100;                    // metres
    float _maxRangeAngle = 65;              // degrees: the fan's width, with an empty gap after the last ray
    float _rangeAngle = 0;                  // `_maxRangeAngle`, or 0 before the first shot
    std::vector<engine::Vec3> _hitTargets;  // the points of the fan, in the world
};

}  // namespace Orvale
