#include "core/paths/nav_mesh_util.h"

namespace Orvale {

using engine::Vec3;

void NavMeshUtil::CalculateForwardAndAxis(Vec3& forward, Vec3& axis, Vec3 position,
                                          const engine::NavigationFilter& navMeshQueryFilter) {
    constexpr float kStep = 0.05f, kAside = 20;
    const auto onGround = [&](Vec3 direction, float within) -> std::optional<Vec3> {
        const auto point =
            engine::Navigation::Nearest(position + direction * kStep, within, navMeshQueryFilter);
        return point ? std::optional((*point - position).Normalized()) : std::nullopt;
    };
    const auto ahead = onGround(forward, 0.05f);
    if (!ahead) return;
    forward = *ahead;
    for (const float angle : {kAside, -kAside}) {
        const Vec3 aside = engine::Rotation::AngleAxis(angle, axis) * forward;
        const auto beside = onGround(aside, 0.07f);
        if (!beside) return;
        if (*beside == forward || SignedAngle(forward, *beside, axis) * angle <= 0) continue;
        axis = (angle > 0 ? Cross(forward, aside) : Cross(*beside, forward)).Normalized();
        return;
    }
}

std::vector<Vec3> NavMeshUtil::ImproveNavMeshPathCorners(const std::vector<Vec3>& navmeshCorners) {
    std::vector<Vec3> kept;
    for (const Vec3 corner : navmeshCorners)
        if (kept.empty() || Distance(corner, kept.back()) > 0.01f) kept.push_back(corner);
    return kept;
}

}  // namespace Orvale
