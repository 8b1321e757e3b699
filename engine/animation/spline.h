#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/component.h"

namespace engine {

// A smooth way through objects, which may move. Places on it are told from 0 to 1, in proportion to its
// length.
class Spline final : public Component {
    DESCRIBED(Component)
public:
    // By default the nodes are the children of the spline's object.
    std::vector<Ref<SceneObject>> nodes;

    Vec3 PositionAt(float place) const;
    // Ahead along the way; up leans from one node's to the next.
    Rotation OrientationAt(float place) const;
    float Length() const;

private:
    struct Sample {
        Vec3 position;
        float distance;  // from the beginning
    };
    void OnCreate() override;
    void Measure() const;  // after nodes have moved
    float ParameterAt(float place) const;
    Vec3 Point(float parameter) const;

    mutable std::vector<Vec3> points;
    mutable std::vector<Sample> samples;
};

}  // namespace engine
