#pragma once

#include <Recast.h>

#include <memory>
#include <vector>

#include "engine/navigation/navigation.h"

namespace engine {

// A thing that one can walk on, or that is in the way.
struct GroundSolid {
    static constexpr int kObstacle = -1;

    std::vector<Vec3> triangles;  // three corners for each, clockwise seen from outside
    int area = 0;                 // or kObstacle
    bool isFilled = true;         // nobody gets inside: for convex solids
};

// A part of the ground that gets polygons of its own, so that it can be closed later.
struct GroundPatch {
    static constexpr int kMost = 40;
    Vec3 centre, size;
    float yaw = 0;
};

// What one type of agent can walk on, as Recast's polygons. Its coordinates are ours: only the order of
// corners tells left-handed from right-handed, and clockwise here is what it calls counter-clockwise.
struct Ground {
    template <auto free>
    struct Free {
        void operator()(auto* data) const { free(data); }
    };

    static Ground Bake(const AgentType& type, const std::vector<GroundSolid>& solids,
                       const std::vector<GroundPatch>& patches = {});
    bool IsEmpty() const { return !polygons || polygons->npolys == 0; }

    std::unique_ptr<rcPolyMesh, Free<rcFreePolyMesh>> polygons;
    std::unique_ptr<rcPolyMeshDetail, Free<rcFreePolyMeshDetail>> surface;
    std::vector<std::vector<int>> polygonsOfPatch;
    std::vector<float> heights;  // of the polygons' corners, exactly
};

}  // namespace engine
