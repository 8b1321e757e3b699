#pragma once

#include <DetourNavMesh.h>
#include <DetourNavMeshQuery.h>

#include <memory>
#include <vector>

#include "engine/navigation/ground.h"
#include "engine/navigation/navigation_link.h"
#include "engine/navigation/unfolding.h"

namespace engine {

// The mesh of one type of agent. It shows Detour, so only the sources of this folder include it.
class NavigationMesh {
public:
    // How far from the mesh a point may lie that stands for the nearest one on it.
    static constexpr float kReach = 5;
    static constexpr int kLongestWay = 512;  // polygons

    struct Spot {
        dtPolyRef polygon = 0;
        Vec3 point;  // on the mesh, where walls that can be walked on lie flat (unfolding.h)
        explicit operator bool() const { return polygon; }
    };
    struct Way {
        std::vector<dtPolyRef> polygons;
        Vec3 end;
        PathStatus status = PathStatus::None;
    };

    // The one that the active surfaces have for a type; nothing when there is none.
    static NavigationMesh* Of(AgentTypeId type);
    static dtQueryFilter FilterOf(AreaMask areas);

    explicit NavigationMesh(Ground ground, Unfolding unfolding = {});
    void Connect(std::vector<Ref<NavigationLink>> links);
    void SetPatchClosed(std::size_t patch, bool isClosed);

    // Another number for each state of each mesh. Polygons of another version mean nothing.
    std::uint64_t Version() const { return version; }
    dtNavMeshQuery& Query() const { return *query; }

    const Unfolding& Unfolded() const { return unfolding; }

    Spot Nearest(Vec3 point, float within, const dtQueryFilter& filter) const;  // to a point of the world
    Way FindWay(const Spot& from, const Spot& to, const dtQueryFilter& filter) const;
    std::vector<Vec3> Corners(Vec3 from, const Way& way) const;  // in the world
    Ref<NavigationLink> LinkAt(dtPolyRef polygon) const;

private:
    void Build();
    Spot NearestFlat(Vec3 point, float within, const dtQueryFilter& filter) const;

    Ground ground;
    Unfolding unfolding;
    std::vector<Ref<NavigationLink>> links;
    std::unique_ptr<dtNavMesh, Ground::Free<dtFreeNavMesh>> mesh;
    std::unique_ptr<dtNavMeshQuery, Ground::Free<dtFreeNavMeshQuery>> query;
    std::uint64_t version = 0;
};

inline Vec3 FromDetour(const float* v) { return {v[0], v[1], v[2]}; }

}  // namespace engine
