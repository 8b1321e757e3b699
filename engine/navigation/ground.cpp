#include "engine/navigation/ground.h"

#include <DetourCommon.h>

#include <algorithm>
#include <cmath>

#include "engine/core/error.h"
#include "engine/math/rotation.h"

namespace engine {

namespace {

// Recast divides the space into columns of cells, and marks each cell in which there is something solid. It
// then finds out on which cells an agent can stand, and joins these to polygons. Each cell and polygon has
// the number of an area:
//     0             nobody can walk there (RC_NULL_AREA)
//     1 to 16       the areas of Navigation.json, so these numbers are larger by 1 than those of the game
//     20 to 59      patches, until the polygons are known
//     62            obstacles, which win over all ground in the same place

constexpr float kCellHeight = 0.04f;     // metres
constexpr float kMostCells = 4e6f;       // seen from above; a larger ground gets larger cells
constexpr float kSmallestIsland = 1.2f;  // metres across; smaller pieces of ground are left out
constexpr int kFirstPatchArea = 20;
constexpr unsigned char kInTheWay = RC_WALKABLE_AREA - 1;

struct Bounds {
    Vec3 low = Vec3::One() * kInfinity, high = Vec3::One() * -kInfinity;

    void Add(const std::vector<Vec3>& points) {
        for (const Vec3 point : points) {
            low = Min(low, point);
            high = Max(high, point);
        }
    }
};

// The area of each triangle. Triangles that are steeper than `slope` degrees can't be walked on.
std::vector<unsigned char> AreasOf(const GroundSolid& solid, float slope) {
    const bool isObstacle = solid.area == GroundSolid::kObstacle;
    const float lowestNormal = std::cos(slope / kDegreesPerRadian);
    std::vector<unsigned char> areas;
    for (std::size_t i = 0; i + 2 < solid.triangles.size(); i += 3) {
        const Vec3* corner = &solid.triangles[i];
        const Vec3 normal = Cross(corner[1] - corner[0], corner[2] - corner[0]).Normalized();
        const bool isFlatEnough = normal.y >= lowestNormal;
        const auto ground = static_cast<unsigned char>(isFlatEnough ? solid.area + 1 : RC_NULL_AREA);
        areas.push_back(isObstacle ? kInTheWay : ground);
    }
    return areas;
}

// Marks the cells that the solid's triangles touch. If a cell is already marked, and the two surfaces differ
// by at most `step` cells in height, the larger area number wins.
void AddSurface(rcContext& context, rcHeightfield& field, const GroundSolid& solid,
                const std::vector<unsigned char>& areas, int step) {
    rcRasterizeTriangles(&context, &solid.triangles[0].x, areas.data(), static_cast<int>(areas.size()), field,
                         step);
}

// Marks the cells inside the solid, too. First only its surface is marked, in the separate field `hollow`.
// Each column is then filled from the lowest to the highest cell of the surface.
void AddFilled(rcContext& context, rcHeightfield& field, const GroundSolid& solid,
               const std::vector<unsigned char>& areas, int step) {
    Bounds bounds;
    bounds.Add(solid.triangles);
    // The columns of `field` that the solid touches. `cs` is the width of a cell, and `ch` its height. The
    // library calls the number of cells along z `field.height`.
    constexpr int kX = 0, kY = 1, kZ = 2;
    const auto cellAt = [&](float place, int axis, int count) {
        return std::clamp(ToInt(std::floor((place - field.bmin[axis]) / field.cs)), 0, count);
    };
    const int left = cellAt(bounds.low.x, kX, field.width);
    const int right = cellAt(bounds.high.x + field.cs, kX, field.width);
    const int near = cellAt(bounds.low.z, kZ, field.height);
    const int far = cellAt(bounds.high.z + field.cs, kZ, field.height);
    if (left >= right || near >= far) return;

    // How many cells lie below the solid.
    const int lift = ToInt(std::floor((bounds.low.y - field.bmin[kY]) / field.ch));
    const auto cells = [&](int count) { return static_cast<float>(count) * field.cs; };
    const float low[] = {field.bmin[kX] + cells(left), field.bmin[kY] + static_cast<float>(lift) * field.ch,
                         field.bmin[kZ] + cells(near)};
    const float high[] = {field.bmin[kX] + cells(right), bounds.high.y + field.ch,
                          field.bmin[kZ] + cells(far)};
    rcHeightfield hollow;
    if (!rcCreateHeightfield(&context, hollow, right - left, far - near, low, high, field.cs, field.ch))
        throw Error("there is not enough memory for the ground");
    AddSurface(context, hollow, solid, areas, step);

    for (int z = 0; z < hollow.height; ++z)
        for (int x = 0; x < hollow.width; ++x) {
            const rcSpan* span = hollow.spans[x + z * hollow.width];
            if (!span) continue;
            const int bottom = static_cast<int>(span->smin) + lift;
            while (span->next) span = span->next;
            const int top = static_cast<int>(span->smax) + lift;
            if (top <= 0) continue;
            rcAddSpan(&context, field, left + x, near + z, static_cast<unsigned short>(std::max(bottom, 0)),
                      static_cast<unsigned short>(std::min(top, RC_SPAN_MAX_HEIGHT)), span->area, step);
        }
}

// The marked box is wider than the patch by the agent's radius. An agent's centre then stops where its body
// would touch the patch. The box also reaches half a metre further up and down.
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

// Recast only knows heights in whole cells. This class finds the exact height of a point, from the triangles
// that can be walked on.
class HeightFinder {
public:
    void Add(const GroundSolid& solid, const std::vector<unsigned char>& areas) {
        if (solid.area == GroundSolid::kObstacle) return;
        for (std::size_t i = 0; i < areas.size(); ++i)
            if (areas[i]) corners.insert(corners.end(), &solid.triangles[3 * i], &solid.triangles[3 * i] + 3);
    }

    // The point keeps its height if no triangle is less than 10 cm above or below it.
    float At(Vec3 point) const {
        float nearestHeight = point.y, smallestError = 2.5f * kCellHeight;
        for (std::size_t i = 0; i < corners.size(); i += 3) {
            float height = 0;
            const bool isInTriangle = dtClosestHeightPointTriangle(&point.x, &corners[i].x, &corners[i + 1].x,
                                                                   &corners[i + 2].x, height);
            const float error = std::abs(height - point.y);
            if (!isInTriangle || !(error < smallestError)) continue;
            smallestError = error;
            nearestHeight = height;
        }
        return nearestHeight;
    }

private:
    std::vector<Vec3> corners;  // three for each triangle
};

}  // namespace

Ground Ground::Bake(const AgentType& type, const std::vector<GroundSolid>& solids,
                    const std::vector<GroundPatch>& patches) {
    Ground ground;
    Bounds bounds;
    for (const GroundSolid& solid : solids)
        if (solid.area != GroundSolid::kObstacle) bounds.Add(solid.triangles);
    const Vec3 size = bounds.high - bounds.low;
    const bool hasGround = size.x > 0 && size.z > 0 && size.SquaredLength() < kInfinity;
    if (!hasGround) return ground;

    // `cell` is the width of a cell in metres. The agent's measures are counted in cells.
    const float cell = std::max({type.radius / 3, 0.05f, std::sqrt(size.x * size.z / kMostCells)});
    const int height = ToInt(std::ceil(type.height / kCellHeight));
    const int step = ToInt(std::floor(type.step / kCellHeight));
    const int radius = ToInt(std::ceil(type.radius / cell));
    // The cells begin with an empty one below the lowest ground, and end an agent's height above the highest.
    const float low[] = {bounds.low.x, (std::floor(bounds.low.y / kCellHeight) - 1) * kCellHeight,
                         bounds.low.z};
    const float high[] = {bounds.high.x, bounds.high.y + type.height, bounds.high.z};

    rcContext context(/*state=*/false);  // without a log and time measurements
    rcHeightfield field;
    int width = 0, depth = 0;
    rcCalcGridSize(low, high, cell, &width, &depth);
    if (!rcCreateHeightfield(&context, field, width, depth, low, high, cell, kCellHeight))
        throw Error("there is not enough memory for the ground");

    HeightFinder heights;
    // Obstacles come last. If the heights differ by more than `step`, their larger area number doesn't count,
    // and ground that is added later could win.
    for (const bool addsObstacles : {false, true})
        for (const GroundSolid& solid : solids) {
            const bool isObstacle = solid.area == GroundSolid::kObstacle;
            if (isObstacle != addsObstacles || solid.triangles.size() < 3) continue;
            const std::vector<unsigned char> areas = AreasOf(solid, type.slope);
            heights.Add(solid, areas);
            const auto add = solid.isFilled ? AddFilled : AddSurface;
            add(context, field, solid, areas, step);
        }

    // Agents step onto low things, but don't stand at ledges or where there is too little room above.
    rcFilterLowHangingWalkableObstacles(&context, step, field);
    rcFilterLedgeSpans(&context, height, step, field);
    rcFilterWalkableLowHeightSpans(&context, height, field);

    rcCompactHeightfield open;  // the free space above the solid cells
    const std::unique_ptr<rcContourSet, Free<rcFreeContourSet>> outlines(rcAllocContourSet());
    ground.polygons.reset(rcAllocPolyMesh());
    ground.surface.reset(rcAllocPolyMeshDetail());
    if (!rcBuildCompactHeightfield(&context, height, step, field, open)) return {};
    // From here on, obstacles are like any other place where nobody can walk.
    std::replace(open.areas, open.areas + open.spanCount, kInTheWay,
                 static_cast<unsigned char>(RC_NULL_AREA));
    if (!rcErodeWalkableArea(&context, radius, open)) return {};  // an agent's centre can't get to the edge
    for (std::size_t i = 0; i < patches.size(); ++i)
        MarkPatch(context, open, patches[i], type.radius, kFirstPatchArea + static_cast<int>(i));

    constexpr int kNoBorder = 0, kSmallRegion = 400;  // cells; smaller regions are merged with a neighbour
    constexpr float kOutlineError = 1.3f;             // cells by which simpler outlines may differ
    constexpr float kLongestEdge = 12;                // metres
    constexpr int kMostCorners = 6;                   // of a polygon
    const int island = ToInt(kSmallestIsland / cell);
    const float sampleDistance = 6 * cell;  // between the points at which the surface's height is checked
    const bool isBuilt =
        rcBuildDistanceField(&context, open) &&
        rcBuildRegions(&context, open, kNoBorder, island * island, kSmallRegion) &&
        rcBuildContours(&context, open, kOutlineError, ToInt(kLongestEdge / cell), *outlines) &&
        rcBuildPolyMesh(&context, *outlines, kMostCorners, *ground.polygons) &&
        rcBuildPolyMeshDetail(&context, *ground.polygons, open, sampleDistance, kCellHeight, *ground.surface);
    if (!isBuilt) return {};

    // From here on the areas have the game's numbers, from 0, and each polygon's flag is the bit of its area.
    rcPolyMesh& polygons = *ground.polygons;
    ground.polygonsOfPatch.resize(patches.size());
    for (int i = 0; i < polygons.npolys; ++i) {
        const int patch = polygons.areas[i] - kFirstPatchArea;
        if (patch >= 0) {
            ground.polygonsOfPatch[static_cast<std::size_t>(patch)].push_back(i);
            polygons.areas[i] = 1;  // patches belong to the game's first area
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
