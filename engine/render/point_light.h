#pragma once

#include "engine/math/vector.h"

namespace engine {

// A lamp as the renderer sees it.
struct PointLight {
    Vec3 position;
    Vec3 light;  // linear
    float range = 10;

    // The strength at a distance is 1 / (1 + falloff * distance²), and nothing beyond the range.
    float Falloff() const { return 72 / (range * range); }
};

}  // namespace engine
