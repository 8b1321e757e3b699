#pragma once

#include <cstdint>
#include <tuple>
#include <vector>

#include "engine/scene/component.h"

namespace engine {

// A smooth path through objects, its nodes, which may move. A place on the path is a number from 0 for its
// beginning to 1 for its end, in proportion to the length.
class Spline final : public Component {
    DESCRIBED(Component)
public:
    // By default the nodes are the children of the spline's object.
    std::vector<Ref<SceneObject>> nodes;

    // Hermite passes through all nodes. Bezier passes through every third node, and bends towards the two
    // nodes between them.
    DESCRIBED_NESTED_ENUM(Kind, int, Hermite, Bezier)
    Kind kind = Kind::Hermite;
    float tension = 0.5f;  // only for Hermite; with 0 the path goes straight from node to node
    bool closed = false;   // whether the path leads from the last node back to the first

    Vec3 PositionAt(float place) const;
    // Looks forward along the path. Its up direction changes gradually from that of one node to the next.
    Rotation OrientationAt(float place) const;
    float Length() const;
    float PlaceOfNode(int index) const;  // only useful for nodes that are on the path
    // The place on the path that is nearest to `point`. Each refinement halves the error.
    float NearestPlace(Vec3 point, int refinements = 5) const;

private:
    struct Sample {
        Vec3 position;
        float distance;  // metres from the beginning, along the path
    };
    void OnCreate() override;
    void Measure() const;   // updates the fields below if something has changed
    int PartCount() const;  // a part leads from one node to the next
    std::size_t NodeIndex(int index) const;

    // A parameter counts nodes: 1.5 lies between the second and the third node. Unlike a place, it doesn't
    // grow evenly with the distance.
    float ParameterAt(float place) const;
    Vec3 Point(float parameter) const;

    mutable std::vector<Vec3> points;                  // where the nodes were at the last measurement
    mutable std::vector<Sample> samples;               // at equal steps of the parameter
    mutable std::tuple<Kind, float, bool> measuredAs;  // `kind`, `tension` and `closed` at that time
};

}  // namespace engine
