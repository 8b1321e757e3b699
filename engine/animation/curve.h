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
        float in = 0, out = 0;  // slopes before and after the key
    };

    Curve() = default;  // 0 at any time
    explicit Curve(std::vector<Key> keys, WrapMode wrap = WrapMode::Hold);
    // Through points of time and value. It turns only at points, never between them, and rests at both ends.
    static Curve Through(const std::vector<Vec2>& points, WrapMode wrap = WrapMode::Hold);

    // Over the time from 0 to 1.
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
    std::vector<Key> keys;  // by time
    WrapMode wrap = WrapMode::Hold;
};

// In data a curve is a number; a name: "Linear", "EaseIn", "EaseOut" or "EaseInOut"; or a list of points
// [time, value] to pass through. Keys with slopes are [time, value, in, out]. An object with "keys" and
// "wrap" says what follows after the last one.
void ReadValue(Curve& curve, const Value& value);
Value WriteValue(const Curve& curve);

}  // namespace engine
