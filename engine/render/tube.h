#pragma once

#include <vector>

#include "engine/animation/gradient.h"
#include "engine/render/mesh.h"

namespace engine {

// What tubes are made of: a ring of corners around each point of the way, joined to the next.
void AddRing(Mesh& mesh, Vec3 centre, Vec3 right, Vec3 up, float radius, int sides, const Colour& colour);
void JoinRings(Mesh& mesh, int sides, bool isClosed);

// A tube through points, such as a vine, which can grow along its length.
struct Tube {
    struct Node {
        Vec3 place, up;
    };
    std::vector<Node> nodes;
    float radius = 0.1f;
    int sides = 8;
    Gradient colours;  // over its length

    Mesh Whole() const;
    // Only so much of its length, from 0 to 1. What is not there yet waits in its tip.
    void Grow(Mesh& mesh, float share) const;

private:
    Vec3 PlaceAt(float node) const;
};

}  // namespace engine
