#pragma once

#include <DetourNavMesh.h>
#include <DetourNavMeshQuery.h>

#include <memory>
#include <vector>

#include "engine/navigation/ground.h"
#include "engine/navigation/navigation_link.h"
#include "engine/navigation/unfolding.h"

namespace engine {

// The ground and the links for one type of agent, ready for searches with the library Detour. Other folders
// use the class Navigation, so that they don't have to know Detour.
//
// Places on the mesh have the same coordinates as in the world, except on walls and ceilings that can be
// walked on. The mesh has these as flat pieces behind the ground (unfolding.h).
class NavigationMesh {
public:
    // A start or goal may be so many metres beside the mesh. The nearest point on the mesh then replaces it.
    static constexpr float kReach = 5;
    static constexpr int kLongestRoute = 512;  // polygons

    // A place on the mesh. As a condition it is false if no place was found.
    struct Spot {
        dtPolyRef polygon = 0;
        Vec3 point;
        explicit operator bool() const { return polygon; }
    };
    // The polygons through which a path leads.
    struct Route {
        std::vector<dtPolyRef> polygons;
        Vec3 end;  // a place on the mesh
        PathStatus status = PathStatus::None;
    };

    // The mesh of the active NavigationSurface for this type; null if there is none.
    static NavigationMesh* Of(AgentTypeId type);
    static dtQueryFilter FilterOf(AreaMask areas);

    explicit NavigationMesh(Ground ground, Unfolding unfolding = {});
    void Connect(std::vector<Ref<NavigationLink>> links);   // replaces all links of the mesh
    void SetPatchClosed(std::size_t patch, bool isClosed);  // `patch` is the index of a GroundPatch

    // Each change gives the mesh a number that no mesh had before. A dtPolyRef is only valid for one version.
    std::uint64_t Version() const { return version; }
    dtNavMeshQuery& Query() const { return *query; }  // Detour's functions for searches on this mesh

    // Converts places on the mesh to places in the world, and back.
    const Unfolding& Unfolded() const { return unfolding; }

    // The place on the mesh that is nearest to a point of the world, if it is at most `within` metres away.
    Spot Nearest(Vec3 point, float within, const dtQueryFilter& filter) const;
    Route FindRoute(const Spot& from, const Spot& to, const dtQueryFilter& filter) const;
    // The corners of the shortest path through the route's polygons, as points of the world. `from` is a
    // place on the mesh.
    std::vector<Vec3> Corners(Vec3 from, const Route& route) const;
    Ref<NavigationLink> LinkAt(dtPolyRef polygon) const;  // null for a polygon of the ground

private:
    void Build();
    Spot NearestFlat(Vec3 point, float within, const dtQueryFilter& filter) const;  // to a point on the mesh

    Ground ground;
    Unfolding unfolding;
    std::vector<Ref<NavigationLink>> links;
    std::unique_ptr<dtNavMesh, Ground::Free<dtFreeNavMesh>> mesh;
    std::unique_ptr<dtNavMeshQuery, Ground::Free<dtFreeNavMeshQuery>> query;
    std::uint64_t version = 0;
};

inline Vec3 FromDetour(const float* v) { return {v[0], v[1], v[2]}; }

}  // namespace engine
