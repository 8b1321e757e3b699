#include "engine/navigation/ground.h"

#include <DetourCommon.h>

#include <algorithm>
#include <cmath>

#include "engine/core/error.h"
#include "engine/math/rotation.h"

namespace engine {

namespace {

constexpr float kCellHeight = 0.04f;
constexpr float kMostCells = 4e6f;                         // a larger ground gets larger cells
constexpr float kSmallestIsland = 1.2f;                    // metres across
constexpr unsigned char kInTheWay = RC_WALKABLE_AREA - 1;  // wins over all ground in the same place

constexpr int kFirstPatchArea = 20;

struct Bounds {
    Vec3 low = Vec3::One() * kInfinity, high = Vec3::One() * -kInfinity;

    void Add(const std::vector<Vec3>& points) {
        for (const Vec3 point : points) {
            low = Min(low, point);
            high = Max(high, point);
        }
    }
};

// The areas of a solid's triangles as Recast numbers them, from 1; 0 is too steep.
std::vector<unsigned char> AreasOf(const GroundSolid& solid, float slope) {
    const bool isObstacle = solid.area == GroundSolid::kObstacle;
    const float flattest = std::cos(slope / kDegreesPerRadian);
    std::vector<unsigned char> areas;
    for (std::size_t i = 0; i + 2 < solid.triangles.size(); i += 3) {
        const Vec3* corner = &solid.triangles[i];
        const Vec3 normal = Cross(corner[1] - corner[0], corner[2] - corner[0]).Normalized();
        const auto ground = static_cast<unsigned char>(normal.y >= flattest ? solid.area + 1 : 0);
        areas.push_back(isObstacle ? kInTheWay : ground);
    }
    return areas;
}

void AddSurface(rcContext& context, rcHeightfield& field, const GroundSolid& solid,
                const std::vector<unsigned char>& areas, int step) {
    rcRasterizeTriangles(&context, &solid.triangles[0].x, areas.data(), static_cast<int>(areas.size()), field,
                         step);
}

// In columns that reach from the solid's lowest point there to its highest.
void AddFilled(rcContext& context, rcHeightfield& field, const GroundSolid& solid,
               const std::vector<unsigned char>& areas, int step) {
    Bounds bounds;
    bounds.Add(solid.triangles);
    const auto cellAt = [&](float at, int axis, int count) {
        return std::clamp(ToInt(std::floor((at - field.bmin[axis]) / field.cs)), 0, count);
    };
    const int left = cellAt(bounds.low.x, 0, field.width),
              right = cellAt(bounds.high.x + field.cs, 0, field.width);
    const int near = cellAt(bounds.low.z, 2, field.height),
              far = cellAt(bounds.high.z + field.cs, 2, field.height);
    if (left >= right || near >= far) return;

    const int lift = ToInt(std::floor((bounds.low.y - field.bmin[1]) / field.ch));
    const auto cells = [&](int count) { return static_cast<float>(count) * field.cs; };
    const float low[] = {field.bmin[0] + cells(left), field.bmin[1] + static_cast<float>(lift) * field.ch,
                         field.bmin[2] + cells(near)};
    const float high[] = {field.bmin[0] + cells(right), bounds.high.y + field.ch, field.bmin[2] + cells(far)};
    rcHeightfield own;
    if (!rcCreateHeightfield(&context, own, right - left, far - near, low, high, field.cs, field.ch))
        throw Error("there is not enough memory for the ground");
    AddSurface(context, own, solid, areas, step);

    for (int z = 0; z < own.height; ++z)
        for (int x = 0; x < own.width; ++x) {
            const rcSpan* span = own.spans[x + z * own.width];
            if (!span) continue;
            const int bottom = static_cast<int>(span->smin) + lift;
            while (span->next) span = span->next;
            const int top = static_cast<int>(span->smax) + lift;
            if (top <= 0) continue;
            rcAddSpan(&context, field, left + x, near + z, static_cast<unsigned short>(std::max(bottom, 0)),
                      static_cast<unsigned short>(std::min(top, RC_SPAN_MAX_HEIGHT)), span->area, step);
        }
}

// Wider by the agent's radius, as all that is in its way.
void MarkPatch(rcContext& context, rcCompactHeightfield& open, const GroundPatch& patch, float radius,
               int area) {
    const Vec3 half = patch.size / 2 + Vec3{radius, 0.5f, radius};
    const auto corner = [&](float x, float z) {
        return patch.centre + Rotation::Euler(0, patch.yaw, 0) * Vec3{half.x * x, 0, half.z * z};
    };
    const Vec3 corners[] = {corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1)};
    rcMarkConvexPolyArea(&context, &corners[0].x, 4, patch.centre.y - half.y, patch.centre.y + half.y,
                         static_cast<unsigned char>(area), open);
}

// Recast measures heights in cells. This finds the real one among the triangles that can be walked on.
class HeightFinder {
public:
    void Add(const GroundSolid& solid, const std::vector<unsigned char>& areas) {
        if (solid.area == GroundSolid::kObstacle) return;
        for (std::size_t i = 0; i < areas.size(); ++i)
            if (areas[i]) corners.insert(corners.end(), &solid.triangles[3 * i], &solid.triangles[3 * i] + 3);
    }

    float At(Vec3 point) const {
        float best = point.y, nearest = 2.5f * kCellHeight;
        for (std::size_t i = 0; i < corners.size(); i += 3) {
            float height = 0;
            if (dtClosestHeightPointTriangle(&point.x, &corners[i].x, &corners[i + 1].x, &corners[i + 2].x,
                                             height) &&
                std::abs(height - point.y) < nearest) {
                nearest = std::abs(height - point.y);
                best = height;
            }
        }
        return best;
    }

private:
    std::vector<Vec3> corners;
};

}  // namespace

Ground Ground::Bake(const AgentType& type, const std::vector<GroundSolid>& solids,
                    const std::vector<GroundPatch>& patches) {
    Ground ground;
    Bounds bounds;
    for (const GroundSolid& solid : solids)
        if (solid.area != GroundSolid::kObstacle) bounds.Add(solid.triangles);
    const Vec3 size = bounds.high - bounds.low;
    if (!(size.x > 0 && size.z > 0 && size.SquaredLength() < kInfinity)) return ground;

    const float cell = std::max({type.radius / 3, 0.05f, std::sqrt(size.x * size.z / kMostCells)});
    const int height = ToInt(std::ceil(type.height / kCellHeight));
    const int step = ToInt(std::floor(type.step / kCellHeight));
    const int radius = ToInt(std::ceil(type.radius / cell));
    const float low[] = {bounds.low.x, (std::floor(bounds.low.y / kCellHeight) - 1) * kCellHeight,
                         bounds.low.z};
    const float high[] = {bounds.high.x, bounds.high.y + type.height, bounds.high.z};

    rcContext context(false);
    rcHeightfield field;
    int width = 0, depth = 0;
    rcCalcGridSize(low, high, cell, &width, &depth);
    if (!rcCreateHeightfield(&context, field, width, depth, low, high, cell, kCellHeight))
        throw Error("there is not enough memory for the ground");

    HeightFinder heights;
    for (const bool obstacles : {false, true})
        for (const GroundSolid& solid : solids) {
            if ((solid.area == GroundSolid::kObstacle) != obstacles || solid.triangles.size() < 3) continue;
            const std::vector<unsigned char> areas = AreasOf(solid, type.slope);
            heights.Add(solid, areas);
            (solid.isFilled ? AddFilled : AddSurface)(context, field, solid, areas, step);
        }

    rcFilterLowHangingWalkableObstacles(&context, step, field);
    rcFilterLedgeSpans(&context, height, step, field);
    rcFilterWalkableLowHeightSpans(&context, height, field);

    rcCompactHeightfield open;
    const std::unique_ptr<rcContourSet, Free<rcFreeContourSet>> outlines(rcAllocContourSet());
    ground.polygons.reset(rcAllocPolyMesh());
    ground.surface.reset(rcAllocPolyMeshDetail());
    if (!rcBuildCompactHeightfield(&context, height, step, field, open)) return {};
    std::replace(open.areas, open.areas + open.spanCount, kInTheWay,
                 static_cast<unsigned char>(RC_NULL_AREA));
    const int island = ToInt(kSmallestIsland / cell);
    if (!rcErodeWalkableArea(&context, radius, open)) return {};
    for (int area = kFirstPatchArea; const GroundPatch& patch : patches)
        MarkPatch(context, open, patch, type.radius, area++);
    if (!rcBuildDistanceField(&context, open) || !rcBuildRegions(&context, open, 0, island * island, 400) ||
        !rcBuildContours(&context, open, 1.3f, ToInt(12 / cell), *outlines) ||
        !rcBuildPolyMesh(&context, *outlines, 6, *ground.polygons) ||
        !rcBuildPolyMeshDetail(&context, *ground.polygons, open, 6 * cell, kCellHeight, *ground.surface))
        return {};

    rcPolyMesh& polygons = *ground.polygons;
    ground.polygonsOfPatch.resize(patches.size());
    for (int i = 0; i < polygons.npolys; ++i) {
        if (const int patch = polygons.areas[i] - kFirstPatchArea; patch >= 0) {
            ground.polygonsOfPatch[static_cast<std::size_t>(patch)].push_back(i);
            polygons.areas[i] = 1;
        }
        --polygons.areas[i];
        polygons.flags[i] = static_cast<unsigned short>(1 << polygons.areas[i]);
    }
    for (int i = 0; i < polygons.nverts; ++i) {
        const unsigned short* corner = &polygons.verts[3 * i];
        ground.heights.push_back(heights.At(
            {low[0] + corner[0] * cell, low[1] + corner[1] * kCellHeight, low[2] + corner[2] * cell}));
    }
    for (int i = 0; i < ground.surface->nverts; ++i) {
        float* point = &ground.surface->verts[3 * i];
        point[1] = heights.At({point[0], point[1], point[2]});
    }
    return ground;
}

}  // namespace engine
