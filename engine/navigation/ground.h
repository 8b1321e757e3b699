#pragma once

#include <Recast.h>

#include <memory>
#include <vector>

#include "engine/navigation/navigation.h"

namespace engine {

// A solid thing that agents can walk on, or that is in their way.
struct GroundSolid {
    static constexpr int kObstacle = -1;

    std::vector<Vec3> triangles;  // three corners for each, clockwise seen from outside
    int area = 0;                 // the kind of ground (Navigation::Areas), or kObstacle
    bool isFilled = true;         // the inside is closed, too; only right for convex solids
};

// A box in which the ground gets separate polygons, so that this piece can be closed and opened later.
struct GroundPatch {
    static constexpr int kMost = 40;  // patches in a scene
    Vec3 centre, size;
    float yaw = 0;  // degrees
};

// The ground on which one type of agent can walk, as polygons of the library Recast. Recast expects
// right-handed axes and triangles with counter-clockwise corners. The game has left-handed axes and clockwise
// corners. The two differences cancel each other out, so coordinates are passed on unchanged.
struct Ground {
    // Lets a std::unique_ptr call one of the library's functions that free memory.
    template <auto free>
    struct Free {
        void operator()(auto* data) const { free(data); }
    };

    // Makes the polygons. The result is empty if agents of this type can't stand anywhere.
    static Ground Bake(const AgentType& type, const std::vector<GroundSolid>& solids,
                       const std::vector<GroundPatch>& patches = {});
    bool IsEmpty() const { return !polygons || polygons->npolys == 0; }

    std::unique_ptr<rcPolyMesh, Free<rcFreePolyMesh>> polygons;
    std::unique_ptr<rcPolyMeshDetail, Free<rcFreePolyMeshDetail>> surface;  // smaller triangles, for heights
    std::vector<std::vector<int>> polygonsOfPatch;  // for each GroundPatch the indices of its polygons
    std::vector<float> heights;                     // exact heights of the polygons' corners
};

}  // namespace engine
