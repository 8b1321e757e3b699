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

constexpr int kSearchNodes = 4096;  // polygons that a search looks at
constexpr float kFarthest = 1000;   // nothing further away counts as near
constexpr float kLinkReach = 1;     // of a link's ends

PerRun<std::uint64_t> versions;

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
    const dtPolyRef first = mesh->getPolyRefBase(std::as_const(*mesh).getTile(0));
    const unsigned short flags = isClosed ? 0 : 1;
    for (const int polygon : ground.polygonsOfPatch.at(patch)) {
        if (std::exchange(ground.polygons->flags[polygon], flags) == flags) continue;
        mesh->setPolyFlags(first | static_cast<dtPolyRef>(polygon), flags);
        version = ++*versions;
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
    params.walkableHeight = 2;
    params.walkableClimb = 0.5f;
    params.cs = polygons.cs;
    params.ch = polygons.ch;
    params.buildBvTree = true;

    // Detour drops a link without a word when an end isn't right on the mesh.
    std::vector<float> ends, radii;
    std::vector<unsigned short> flags;
    std::vector<unsigned char> areas, ways;
    std::vector<unsigned> numbers;
    for (std::size_t i = 0; i < links.size(); ++i) {
        Contain(links[i].Get(), [&] {
            const NavigationLink& link = *links[i];
            const Spot start = Nearest(link.Start(), kLinkReach, {}),
                       end = Nearest(link.End(), kLinkReach, {});
            if (!start || !end)
                return log::Warning(Describe(&link) + ": the " + (start ? "end" : "start") +
                                    " is too far from the ground to join anything");
            const int area = link.Area();
            ends.insert(ends.end(),
                        {start.point.x, start.point.y, start.point.z, end.point.x, end.point.y, end.point.z});
            radii.push_back(0.3f);
            flags.push_back(static_cast<unsigned short>(1 << area));
            areas.push_back(static_cast<unsigned char>(area));
            ways.push_back(link.GoesBothWays() ? DT_OFFMESH_CON_BIDIR : 0);
            numbers.push_back(static_cast<unsigned>(i));
        });
    }
    params.offMeshConVerts = ends.data();
    params.offMeshConRad = radii.data();
    params.offMeshConFlags = flags.data();
    params.offMeshConAreas = areas.data();
    params.offMeshConDir = ways.data();
    params.offMeshConUserID = numbers.data();
    params.offMeshConCount = static_cast<int>(numbers.size());

    unsigned char* data = nullptr;
    int size = 0;
    if (!dtCreateNavMeshData(&params, &data, &size)) throw Error("the ground is too large for a mesh");
    mesh.reset(dtAllocNavMesh());
    query.reset(dtAllocNavMeshQuery());
    mesh->init(data, size, DT_TILE_FREE_DATA);
    query->init(mesh.get(), kSearchNodes);
    float* corner = std::as_const(*mesh).getTile(0)->verts;
    for (const float height : ground.heights) {
        corner[1] = height;
        corner += 3;
    }
    version = ++*versions;
}

NavigationMesh::Spot NavigationMesh::Nearest(Vec3 point, float within, const dtQueryFilter& filter) const {
    if (unfolding.Walls().empty()) return NearestFlat(point, within, filter);
    dtQueryFilter groundAlone = filter;
    groundAlone.setExcludeFlags(static_cast<unsigned short>(AreaMask::Named("Wall").bits));
    Spot best = NearestFlat(point, within, groundAlone);
    if (best) within = Distance(point, best.point);
    for (const Unfolding::Wall& wall : unfolding.Walls()) {
        const Vec3 flat = wall.ToFlat(point);
        const float distance = Distance(point, unfolding.ToWorld(flat));
        if (!(distance <= within)) continue;
        if (const Spot spot = NearestFlat(flat, 0.5f, filter)) best = spot, within = distance;
    }
    return best;
}

NavigationMesh::Spot NavigationMesh::NearestFlat(Vec3 point, float within,
                                                 const dtQueryFilter& filter) const {
    // Detour looks at every tile in the box, also where there is no mesh.
    const dtMeshHeader& header = *std::as_const(*mesh).getTile(0)->header;
    const Vec3 low = FromDetour(header.bmin), high = FromDetour(header.bmax);
    const float away = Distance(point, Max(low, Min(point, high)));
    if (!(away <= std::min(within, kFarthest))) return {};
    const float reach = std::min(within, away + (high - low).Length() + 1);
    const float box[] = {reach, reach, reach};
    Spot spot;
    query->findNearestPoly(&point.x, box, &filter, &spot.polygon, &spot.point.x);
    if (spot.polygon && Distance(point, spot.point) > within) spot.polygon = 0;
    return spot;
}

NavigationMesh::Way NavigationMesh::FindWay(const Spot& from, const Spot& to,
                                            const dtQueryFilter& filter) const {
    std::array<dtPolyRef, kLongestWay> polygons;
    int count = 0;
    query->findPath(from.polygon, to.polygon, &from.point.x, &to.point.x, &filter, polygons.data(), &count,
                    kLongestWay);
    if (count == 0) return {};
    Way way{{polygons.begin(), polygons.begin() + count}, to.point, PathStatus::Complete};
    if (way.polygons.back() != to.polygon) {
        way.status = PathStatus::Partial;
        query->closestPointOnPoly(way.polygons.back(), &to.point.x, &way.end.x, nullptr);
    }
    return way;
}

std::vector<Vec3> NavigationMesh::Corners(Vec3 from, const Way& way) const {
    std::array<Vec3, 256> corners;
    int count = 0;
    if (!way.polygons.empty())
        query->findStraightPath(&from.x, &way.end.x, way.polygons.data(),
                                static_cast<int>(way.polygons.size()), &corners[0].x, nullptr, nullptr,
                                &count, static_cast<int>(corners.size()));
    for (Vec3& corner : std::span(corners.data(), static_cast<std::size_t>(count)))
        corner = unfolding.ToWorld(corner);
    return {corners.begin(), corners.begin() + count};
}

Ref<NavigationLink> NavigationMesh::LinkAt(dtPolyRef polygon) const {
    const dtOffMeshConnection* connection = mesh->getOffMeshConnectionByRef(polygon);
    return connection ? links[connection->userId] : nullptr;
}

}  // namespace engine
