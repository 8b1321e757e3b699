#pragma once

#include <vector>

#include "engine/animation/wrap_mode.h"
#include "engine/data/value.h"
#include "engine/math/vector.h"

namespace engine {

// A number that changes with time: a smooth line through keys.
class Curve {
public:
    struct Key {
        float time = 0;
        float value = 0;
        float in = 0, out = 0;  // the slopes just before and after the key, in value per time
    };

    Curve() = default;  // 0 at any time
    explicit Curve(std::vector<Key> keys, WrapMode wrap = WrapMode::Hold);
    // A curve through points of time and value. Between two points the value never leaves their range, and at
    // both ends the curve is level.
    static Curve Through(const std::vector<Vec2>& points, WrapMode wrap = WrapMode::Hold);

    // These curves last from time 0 to time 1. "In" starts slowly, "Out" ends slowly.
    static Curve Constant(float value);
    static Curve Linear(float from = 0, float to = 1);
    static Curve EaseIn(float from = 0, float to = 1);
    static Curve EaseOut(float from = 0, float to = 1);
    static Curve EaseInOut(float from = 0, float to = 1);

    float At(float time) const;
    float Length() const { return keys.empty() ? 0 : keys.back().time; }  // the time of the last key
    const std::vector<Key>& Keys() const { return keys; }
    WrapMode Wrapping() const { return wrap; }

private:
    std::vector<Key> keys;  // sorted by time
    WrapMode wrap = WrapMode::Hold;
};

// In a data file, a curve can have one of these forms:
//   3                             the same value at any time
//   "EaseIn"                      from 0 to 1; also "Linear", "EaseOut" and "EaseInOut"
//   [[0, 1], [2, 5]]              points to pass through: [time, value]
//   [[0, 1, 0, 2], [2, 5, 2, 0]]  the same with slopes: [time, value, in, out]
//   { "keys": [[0, 1], [2, 5]], "wrap": "Loop" }  says also what happens after the last key
void ReadValue(Curve& curve, const Value& value);
Value WriteValue(const Curve& curve);

}  // namespace engine
