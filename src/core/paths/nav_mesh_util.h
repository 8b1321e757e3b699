#pragma once

#include <vector>

#include "engine/math/vector.h"

namespace Orvale {

class NavMeshUtil {
public:
    // The corners of a path without those that stand on the one before.
    static std::vector<engine::Vec3> ImproveNavMeshPathCorners(const std::vector<engine::Vec3>& navmeshCorners);
};

}  // namespace Orvale
