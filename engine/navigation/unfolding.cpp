#include "engine/navigation/unfolding.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace engine {

Vec3 Unfolding::Wall::ToFlat(Vec3 point) const {
    const Vec3 way = point - centre;
    return flatCentre + Vec3{std::clamp(Dot(way, turn * Vec3::Right()), -size.x / 2, size.x / 2), 0,
                             std::clamp(Dot(way, turn * Vec3::Forward()), -size.y / 2, size.y / 2)};
}

Unfolding::Unfolding(std::vector<Wall> given, const AgentType& type, std::vector<GroundSolid>& solids)
    : walls(std::move(given)) {
    if (walls.empty()) return;
    constexpr float kGap = 2;
    std::optional<Vec3> corner;  // of the ground: left and far
    for (const GroundSolid& solid : solids)
        for (const Vec3 point : solid.triangles) {
            if (!corner) corner = point;
            if (solid.area != GroundSolid::kObstacle) corner->x = std::min(corner->x, point.x);
            corner->z = std::max(corner->z, point.z);
        }
    Vec3 next = corner.value_or(Vec3()).Flat() + Vec3::Forward() * kGap;
    groundEndsAt = next.z - kGap / 2;

    const float rim = type.radius * 2;  // the bake takes a radius and a cell or two away
    for (Wall& wall : walls) {
        const Vec3 across = Vec3::Right() * (wall.size.x + 2 * rim),
                   along = Vec3::Forward() * (wall.size.y + 2 * rim);
        wall.flatCentre = next + (across + along) / 2;
        solids.push_back({.triangles = {next, next + along, next + along + across, next,
                                        next + along + across, next + across},
                          .area = Navigation::AreaNamed("Wall"),
                          .isFilled = false});
        next += across + Vec3::Right() * kGap;
    }
}

const Unfolding::Wall* Unfolding::WallAt(Vec3 flat) const {
    if (flat.z < groundEndsAt) return nullptr;
    return &*std::ranges::min_element(
        walls, {}, [&](const Wall& wall) { return std::abs(flat.x - wall.flatCentre.x) - wall.size.x / 2; });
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
