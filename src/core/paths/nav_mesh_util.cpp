#include "core/paths/nav_mesh_util.h"

namespace Orvale {

using engine::Vec3;

void NavMeshUtil::CalculateForwardAndAxis(Vec3& forward, Vec3& axis, Vec3 position,
                                          const engine::NavigationFilter& navMeshQueryFilter) {
    constexpr float kStep = 0.05f, kSearchAhead = 0.05f, kSearchAside = 0.07f;  // metres
    constexpr float kAside = 20;                                                // degrees
    // The direction along the surface that comes closest to `direction`, or nothing without a surface.
    const auto alongSurface = [&](Vec3 direction, float searchRadius) -> std::optional<Vec3> {
        const auto point =
            engine::Navigation::Nearest(position + direction * kStep, searchRadius, navMeshQueryFilter);
        return point ? std::optional((*point - position).Normalized()) : std::nullopt;
    };
    const auto ahead = alongSurface(forward, kSearchAhead);
    if (!ahead) return;
    forward = *ahead;
    // A second direction on the surface gives the new axis. The first attempt is on one side of `forward`,
    // and the second on the other.
    for (const float angle : {kAside, -kAside}) {
        const Vec3 aside = engine::Rotation::AngleAxis(angle, axis) * forward;
        const auto surfaceAside = alongSurface(aside, kSearchAside);
        if (!surfaceAside) return;
        const bool isOnOtherSide = SignedAngle(forward, *surfaceAside, axis) * angle <= 0;
        if (*surfaceAside == forward || isOnOtherSide) continue;
        // It is intended that only the second attempt uses the direction along the surface.
        axis = (angle > 0 ? Cross(forward, aside) : Cross(*surfaceAside, forward)).Normalized();
        return;
    }
}

std::vector<Vec3> NavMeshUtil::ImproveNavMeshPathCorners(const std::vector<Vec3>& navmeshCorners) {
    constexpr float kSamePlace = 0.01f;  // metres
    std::vector<Vec3> kept;
    for (const Vec3 corner : navmeshCorners)
        if (kept.empty() || Distance(corner, kept.back()) > kSamePlace) kept.push_back(corner);
    return kept;
}

}  // namespace Orvale
