#pragma once

#include <vector>

#include "engine/navigation/navigation.h"

namespace Orvale {

// For enemies that crawl on walls and ceilings.
class NavMeshUtil {
public:
    // Adjusts the directions of an enemy to the surface at his position: `forward` then runs along the
    // surface, and `axis` points away from it. If there is no surface, both stay as they are.
    static void CalculateForwardAndAxis(engine::Vec3& forward, engine::Vec3& axis, engine::Vec3 position,
                                        const engine::NavigationFilter& navMeshQueryFilter);

    // Gives the corners of a path, but leaves out each corner at the same place as the one before.
    static std::vector<engine::Vec3> ImproveNavMeshPathCorners(
        const std::vector<engine::Vec3>& navmeshCorners);
};

}  // namespace Orvale
