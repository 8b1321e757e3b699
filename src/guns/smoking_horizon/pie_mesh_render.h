#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// A fan of points ahead of a gun, to each of which it sends a ray.
class PieMeshRender : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void StartShoot();  // in each frame in which it fires
    void StopShoot();
    const std::vector<engine::Vec3>& HitTargets() const { return _hitTargets; }
    int RayCount() const { return _resolution + 1; }
    engine::Vec3 FirePos() const { return _firePos->Position(); }

private:
    void GenerateCircleMesh();

    engine::Ref<engine::SceneObject> _firePos;
    int _resolution = 5;
    float _radius = 100;        // metres
    float _maxRangeAngle = 65;  // degrees
    float _rangeAngle = 0;      // now
    std::vector<engine::Vec3> _hitTargets;
};

}  // namespace Orvale
