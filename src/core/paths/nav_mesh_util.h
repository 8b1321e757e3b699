#pragma once

#include <vector>

#include "engine/navigation/navigation.h"

namespace Orvale {

// For enemies that crawl on walls and ceilings.
class NavMeshUtil {
public:
    // Lays `forward` along the ground at a position, and turns `axis` so that it stands upright on that
    // ground. Where there is no ground they stay.
    static void CalculateForwardAndAxis(engine::Vec3& forward, engine::Vec3& axis, engine::Vec3 position,
                                        const engine::NavigationFilter& navMeshQueryFilter);

    // The corners of a path without those that stand on the one before.
    static std::vector<engine::Vec3> ImproveNavMeshPathCorners(
        const std::vector<engine::Vec3>& navmeshCorners);
};

}  // namespace Orvale
