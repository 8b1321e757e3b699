#include "engine/navigation/unfolding.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace engine {

Vec3 Unfolding::Wall::ToFlat(Vec3 point) const {
    const Vec3 fromCentre = point - centre;
    const float right = Dot(fromCentre, turn * Vec3::Right());
    const float forward = Dot(fromCentre, turn * Vec3::Forward());
    return flatCentre +
           Vec3{std::clamp(right, -size.x / 2, size.x / 2), 0, std::clamp(forward, -size.y / 2, size.y / 2)};
}

Unfolding::Unfolding(std::vector<Wall> given, const AgentType& type, std::vector<GroundSolid>& solids)
    : walls(std::move(given)) {
    if (walls.empty()) return;
    constexpr float kGap = 2;  // metres between the ground and the walls, and between two walls
    // The ground's smallest x, and the largest z of all solids, so that no obstacle is in a wall's piece.
    std::optional<Vec3> corner;
    for (const GroundSolid& solid : solids)
        for (const Vec3 point : solid.triangles) {
            if (!corner) corner = point;
            if (solid.area != GroundSolid::kObstacle) corner->x = std::min(corner->x, point.x);
            corner->z = std::max(corner->z, point.z);
        }
    Vec3 next = corner.value_or(Vec3()).Flat() + Vec3::Forward() * kGap;
    groundEndsAt = next.z - kGap / 2;

    // Each flat piece is a little larger than its wall, because Ground::Bake takes away a strip at its edges,
    // which is a little wider than the agent's radius.
    const float rim = type.radius * 2;
    for (Wall& wall : walls) {
        const Vec3 width = Vec3::Right() * (wall.size.x + 2 * rim);
        const Vec3 depth = Vec3::Forward() * (wall.size.y + 2 * rim);
        const Vec3 opposite = next + depth + width;
        wall.flatCentre = next + (width + depth) / 2;
        solids.push_back({.triangles = {next, next + depth, opposite, next, opposite, next + width},
                          .area = Navigation::AreaNamed("Wall"),
                          .isFilled = false});
        next += width + Vec3::Right() * kGap;
    }
}

const Unfolding::Wall* Unfolding::WallAt(Vec3 flat) const {
    if (flat.z < groundEndsAt) return nullptr;
    // The walls lie side by side along x. The distance is below 0 if the place is on this wall.
    const auto distanceFromEdge = [&](const Wall& wall) {
        return std::abs(flat.x - wall.flatCentre.x) - wall.size.x / 2;
    };
    return &*std::ranges::min_element(walls, {}, distanceFromEdge);
}

Vec3 Unfolding::ToWorld(Vec3 flat) const {
    const Wall* wall = WallAt(flat);
    return wall ? wall->centre + wall->turn * (flat - wall->flatCentre) : flat;
}

Vec3 Unfolding::ToFlatAt(Vec3 flat, Vec3 point) const {
    const Wall* wall = WallAt(flat);
    return wall ? wall->ToFlat(point) : point;
}

Rotation Unfolding::TurnAt(Vec3 flat) const {
    const Wall* wall = WallAt(flat);
    return wall ? wall->turn : Rotation();
}

}  // namespace engine
