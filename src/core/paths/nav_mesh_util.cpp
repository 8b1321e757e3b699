#include "core/paths/nav_mesh_util.h"

namespace Orvale {

using engine::Vec3;

std::vector<Vec3> NavMeshUtil::ImproveNavMeshPathCorners(const std::vector<Vec3>& navmeshCorners) {
    std::vector<Vec3> kept;
    for (const Vec3 corner : navmeshCorners)
        if (kept.empty() || Distance(corner, kept.back()) > 0.01f) kept.push_back(corner);
    return kept;
}

}  // namespace Orvale
