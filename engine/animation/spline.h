#pragma once

#include <cstdint>
#include <vector>

#include <tuple>
#include "engine/scene/component.h"

namespace engine {

// A smooth way through objects, which may move. Places on it are told from 0 to 1, in proportion to its
// length.
class Spline final : public Component {
    DESCRIBED(Component)
public:
    // By default the nodes are the children of the spline's object.
    std::vector<Ref<SceneObject>> nodes;

    // Hermite passes through all nodes. Bezier passes through every third one and is drawn towards the two
    // between.
    DESCRIBED_NESTED_ENUM(Kind, int, Hermite, Bezier)
    Kind kind = Kind::Hermite;
    float tension = 0.5f;  // of Hermite: 0 goes straight from node to node
    bool closed = false;   // leads from the last node back to the first

    Vec3 PositionAt(float place) const;
    // Ahead along the way; up leans from one node's to the next.
    Rotation OrientationAt(float place) const;
    float Length() const;
    float PlaceOfNode(int index) const;
    float NearestPlace(Vec3 point, int refinements = 5) const;

private:
    struct Sample {
        Vec3 position;
        float distance;  // from the beginning
    };
    void OnCreate() override;
    void Measure() const;  // after nodes have moved
    int Parts() const;     // between nodes
    std::size_t NodeNumber(int index) const;
    float ParameterAt(float place) const;
    Vec3 Point(float parameter) const;

    mutable std::vector<Vec3> points;
    mutable std::vector<Sample> samples;
    mutable std::tuple<Kind, float, bool> measuredAs;
};

}  // namespace engine
