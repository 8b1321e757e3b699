#pragma once

#include <vector>

#include "engine/animation/gradient.h"
#include "engine/render/mesh.h"

namespace engine {

// A tube's mesh consists of rings. AddRing adds the `sides` corners of one ring. JoinRings then adds the
// triangles between all neighbouring rings, and with `isClosed` also those from the last ring to the first,
// which makes the tube a loop. `right` and `up` are directions of length 1 in the plane of the ring.
void AddRing(Mesh& mesh, Vec3 centre, Vec3 right, Vec3 up, float radius, int sides, const Colour& colour);
void JoinRings(Mesh& mesh, int sides, bool isClosed);

// A tube through points, such as a vine, which can grow along its length.
struct Tube {
    struct Node {
        Vec3 place, up;  // `up` is a direction that tells how the ring is turned around the tube
    };
    std::vector<Node> nodes;  // the points through which the tube runs
    float radius = 0.1f;      // metres
    int sides = 8;
    Gradient colours;  // over the tube's length

    Mesh Whole() const;  // the mesh of the fully grown tube
    // Replaces the corners of `mesh`, so that it shows the tube grown to `share` of its length, from 0 to 1.
    // The rings beyond that lie in the tube's tip with a radius of 0, so the triangles can stay as they are.
    void Grow(Mesh& mesh, float share) const;

private:
    Vec3 PlaceAt(float node) const;  // 1.5 is half-way between the nodes 1 and 2
};

}  // namespace engine
