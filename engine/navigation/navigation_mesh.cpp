#include "engine/navigation/navigation_mesh.h"

#include <DetourNavMeshBuilder.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <span>

#include "engine/core/contain.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"

namespace engine {

namespace {

constexpr int kSearchNodes = 4096;  // how many polygons a search looks at before it gives up
constexpr float kFarthest = 1000;   // metres; there is no nearest place for points that are further away
constexpr float kLinkReach = 1;     // metres that a link's ends may be away from the mesh

PerRun<std::uint64_t> versions;  // the latest version of any mesh

}  // namespace

dtQueryFilter NavigationMesh::FilterOf(AreaMask areas) {
    dtQueryFilter filter;
    filter.setIncludeFlags(static_cast<unsigned short>(areas.bits));
    return filter;
}

NavigationMesh::NavigationMesh(Ground baked, Unfolding walls)
    : ground(std::move(baked)), unfolding(std::move(walls)) {
    Build();
}

void NavigationMesh::Connect(std::vector<Ref<NavigationLink>> next) {
    if (links.empty() && next.empty()) return;
    links = std::move(next);
    Build();
}

void NavigationMesh::SetPatchClosed(std::size_t patch, bool isClosed) {
    // A polygon's reference combines its tile's reference and its index. The mesh is a single tile. Only the
    // const version of getTile is public, which is why this file calls std::as_const.
    const dtPolyRef tile = mesh->getPolyRefBase(std::as_const(*mesh).getTile(0));
    constexpr unsigned short kNoArea = 0, kFirstArea = 1;  // bits of an AreaMask
    const unsigned short flags = isClosed ? kNoArea : kFirstArea;
    for (const int polygon : ground.polygonsOfPatch.at(patch)) {
        if (ground.polygons->flags[polygon] == flags) continue;
        ground.polygons->flags[polygon] = flags;
        mesh->setPolyFlags(tile | static_cast<dtPolyRef>(polygon), flags);
        ++*versions;
        version = *versions;
    }
}

void NavigationMesh::Build() {
    const rcPolyMesh& polygons = *ground.polygons;
    const rcPolyMeshDetail& surface = *ground.surface;
    dtNavMeshCreateParams params{};
    params.verts = polygons.verts;
    params.vertCount = polygons.nverts;
    params.polys = polygons.polys;
    params.polyFlags = polygons.flags;
    params.polyAreas = polygons.areas;
    params.polyCount = polygons.npolys;
    params.nvp = polygons.nvp;
    params.detailMeshes = surface.meshes;
    params.detailVerts = surface.verts;
    params.detailVertsCount = surface.nverts;
    params.detailTris = surface.tris;
    params.detailTriCount = surface.ntris;
    std::copy_n(polygons.bmin, 3, params.bmin);
    std::copy_n(polygons.bmax, 3, params.bmax);
    // Metres, the same for all types of agents. Only Ground::Bake uses an agent's real height and step.
    params.walkableHeight = 2;
    params.walkableClimb = 0.5f;
    params.cs = polygons.cs;
    params.ch = polygons.ch;
    params.buildBvTree = true;

    // Detour silently drops a link if one of its ends is beside the mesh. So each end is moved to the nearest
    // place on the mesh of the previous build. The first build has no links.
    constexpr float kLinkRadius = 0.3f;  // metres
    std::vector<float> ends, radii;
    std::vector<unsigned short> flags;
    std::vector<unsigned char> areas, directions;
    std::vector<unsigned> numbers;
    for (std::size_t i = 0; i < links.size(); ++i) {
        // If a link raises an error, Contain logs it, and the other links still work.
        Contain(links[i].Get(), [&] {
            const NavigationLink& link = *links[i];
            const Spot start = Nearest(link.Start(), kLinkReach, /*filter=*/{});
            const Spot end = Nearest(link.End(), kLinkReach, /*filter=*/{});
            if (!start || !end)
                return log::Warning(Describe(&link) + ": the " + (start ? "end" : "start") +
                                    " is too far from the ground to join anything");
            const int area = link.Area();
            ends.insert(ends.end(),
                        {start.point.x, start.point.y, start.point.z, end.point.x, end.point.y, end.point.z});
            radii.push_back(kLinkRadius);
            flags.push_back(static_cast<unsigned short>(1 << area));
            areas.push_back(static_cast<unsigned char>(area));
            directions.push_back(link.GoesBothWays() ? DT_OFFMESH_CON_BIDIR : 0);
            numbers.push_back(static_cast<unsigned>(i));
        });
    }
    params.offMeshConVerts = ends.data();
    params.offMeshConRad = radii.data();
    params.offMeshConFlags = flags.data();
    params.offMeshConAreas = areas.data();
    params.offMeshConDir = directions.data();
    params.offMeshConUserID = numbers.data();
    params.offMeshConCount = static_cast<int>(numbers.size());

    unsigned char* data = nullptr;
    int size = 0;
    if (!dtCreateNavMeshData(&params, &data, &size)) throw Error("the ground is too large for a mesh");
    mesh.reset(dtAllocNavMesh());
    query.reset(dtAllocNavMeshQuery());
    mesh->init(data, size, DT_TILE_FREE_DATA);
    query->init(mesh.get(), kSearchNodes);
    // The corners get their exact heights. Detour has only heights in whole cells.
    float* corner = std::as_const(*mesh).getTile(0)->verts;
    for (const float height : ground.heights) {
        corner[1] = height;
        corner += 3;
    }
    ++*versions;
    version = *versions;
}

NavigationMesh::Spot NavigationMesh::Nearest(Vec3 point, float within, const dtQueryFilter& filter) const {
    if (unfolding.Walls().empty()) return NearestFlat(point, within, filter);
    // First the real ground is searched, and then each wall that is nearer than the best place so far.
    dtQueryFilter withoutWalls = filter;
    withoutWalls.setExcludeFlags(static_cast<unsigned short>(AreaMask::Named("Wall").bits));
    Spot nearest = NearestFlat(point, within, withoutWalls);
    if (nearest) within = Distance(point, nearest.point);
    constexpr float kReachOnWall = 0.5f;  // metres
    for (const Unfolding::Wall& wall : unfolding.Walls()) {
        const Vec3 flat = wall.ToFlat(point);
        const float distance = Distance(point, unfolding.ToWorld(flat));
        const bool isNearer = distance <= within;
        if (!isNearer) continue;
        const Spot onWall = NearestFlat(flat, kReachOnWall, filter);
        if (!onWall) continue;
        nearest = onWall;
        within = distance;
    }
    return nearest;
}

NavigationMesh::Spot NavigationMesh::NearestFlat(Vec3 point, float within,
                                                 const dtQueryFilter& filter) const {
    // Detour goes through the whole box that it searches, even where there is no mesh. So the box is not made
    // larger than it takes to contain the mesh.
    const dtMeshHeader& header = *std::as_const(*mesh).getTile(0)->header;
    const Vec3 low = FromDetour(header.bmin), high = FromDetour(header.bmax);
    const float toMesh = Distance(point, Max(low, Min(point, high)));
    const bool isInReach = toMesh <= std::min(within, kFarthest);  // false for a point that contains NaN
    if (!isInReach) return {};
    const float reach = std::min(within, toMesh + (high - low).Length() + 1);
    const float box[] = {reach, reach, reach};
    Spot spot;
    query->findNearestPoly(&point.x, box, &filter, &spot.polygon, &spot.point.x);
    if (spot.polygon && Distance(point, spot.point) > within) spot.polygon = 0;
    return spot;
}

NavigationMesh::Route NavigationMesh::FindRoute(const Spot& from, const Spot& to,
                                                const dtQueryFilter& filter) const {
    std::array<dtPolyRef, kLongestRoute> polygons;
    int count = 0;
    query->findPath(from.polygon, to.polygon, &from.point.x, &to.point.x, &filter, polygons.data(), &count,
                    kLongestRoute);
    if (count == 0) return {};
    Route route{{polygons.begin(), polygons.begin() + count}, to.point, PathStatus::Complete};
    const bool reachesGoal = route.polygons.back() == to.polygon;
    if (!reachesGoal) {
        route.status = PathStatus::Partial;
        query->closestPointOnPoly(route.polygons.back(), &to.point.x, &route.end.x, /*posOverPoly=*/nullptr);
    }
    return route;
}

std::vector<Vec3> NavigationMesh::Corners(Vec3 from, const Route& route) const {
    std::array<Vec3, 256> corners;  // a path with more corners is cut off
    int count = 0;
    // The two null pointers are for results that nobody needs here.
    if (!route.polygons.empty())
        query->findStraightPath(&from.x, &route.end.x, route.polygons.data(),
                                static_cast<int>(route.polygons.size()), &corners[0].x,
                                /*straightPathFlags=*/nullptr, /*straightPathRefs=*/nullptr, &count,
                                static_cast<int>(corners.size()));
    for (Vec3& corner : std::span(corners.data(), static_cast<std::size_t>(count)))
        corner = unfolding.ToWorld(corner);
    return {corners.begin(), corners.begin() + count};
}

Ref<NavigationLink> NavigationMesh::LinkAt(dtPolyRef polygon) const {
    const dtOffMeshConnection* connection = mesh->getOffMeshConnectionByRef(polygon);
    return connection ? links[connection->userId] : nullptr;
}

}  // namespace engine
