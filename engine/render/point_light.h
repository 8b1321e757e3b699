#pragma once

#include <algorithm>

#include "engine/math/vector.h"

namespace engine {

// A lamp, or the flash of a shot or an explosion, as the renderer needs it.
struct PointLight {
    Vec3 position;
    Vec3 light;        // red, green and blue, as linear values
    float range = 10;  // metres

    // The strength at a distance is 1 / (1 + falloff * distance²). With 72, little more than 1 % is left at
    // the end of the range, and nothing beyond it.
    float Falloff() const { return 72 / (range * range); }

    // The light that reaches a surface at `place`. A surface that faces away a little still gets some light,
    // as if from its surroundings.
    Vec3 On(Vec3 place, Vec3 normal) const {
        const Vec3 toLamp = position - place;
        const float square = toLamp.SquaredLength(), part = square / (range * range);
        if (part >= 1) return {};
        const float facing = std::max(0.0f, Dot(normal, toLamp.Normalized()) * 0.75f + 0.25f);
        // The factor with `part` lets the light fade to nothing at the end of the range.
        return light * (facing * (1 - part * part) / (1 + square * Falloff()));
    }
};

}  // namespace engine
