#pragma once

#include <algorithm>

#include "engine/math/vector.h"

namespace engine {

// A lamp as the renderer sees it.
struct PointLight {
    Vec3 position;
    Vec3 light;  // linear
    float range = 10;

    // The strength at a distance is 1 / (1 + falloff * distance²), and nothing beyond the range.
    float Falloff() const { return 72 / (range * range); }

    // What reaches a surface there.
    Vec3 On(Vec3 place, Vec3 normal) const {
        const Vec3 way = position - place;
        const float square = way.SquaredLength(), part = square / (range * range);
        if (part >= 1) return {};
        const float facing = std::max(0.0f, Dot(normal, way.Normalized()) * 0.75f + 0.25f);
        return light * (facing * (1 - part * part) / (1 + square * Falloff()));
    }
};

}  // namespace engine
