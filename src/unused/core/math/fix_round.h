#pragma once

#include "engine/math/vector.h"

// Rounds to three decimals, a little upward, so that an exact half goes up.
namespace FixRound {

struct FloatValue {
    static float Round(float x) {
        return static_cast<float>(engine::RoundToEven(static_cast<double>(x + 0.00001f) * 1000) / 1000);
    }
};

struct Vector2Value {
    static engine::Vec2 Round(engine::Vec2 v) { return {FloatValue::Round(v.x), FloatValue::Round(v.y)}; }
};

struct Vector3Value {
    static engine::Vec3 Round(engine::Vec3 v) {
        return {FloatValue::Round(v.x), FloatValue::Round(v.y), FloatValue::Round(v.z)};
    }
};

}  // namespace FixRound
