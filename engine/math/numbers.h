#pragma once

#include <algorithm>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>

namespace engine {

inline constexpr float kPi = 3.14159265358979f;
inline constexpr float kDegreesPerRadian = 180.0f / kPi;
inline constexpr float kInfinity = std::numeric_limits<float>::infinity();

// Turns a real number into an integer: drops the fraction and stays within the type's range. NaN becomes 0.
template <class Int = int, std::floating_point Real>
constexpr Int ToInt(Real value) {
    if (value != value) return 0;
    if (value >= static_cast<Real>(std::numeric_limits<Int>::max())) return std::numeric_limits<Int>::max();
    if (value <= static_cast<Real>(std::numeric_limits<Int>::min())) return std::numeric_limits<Int>::min();
    return static_cast<Int>(value);
}

// A sum that stops at the smallest or largest int instead of overflowing.
constexpr int AddClamped(int a, int b) { return ToInt(static_cast<double>(a) + b); }

// Turns a value from 0 to 1 into a byte from 0 to 255.
constexpr std::uint8_t ToByte(float part) {
    return ToInt<std::uint8_t>((part < 0 ? 0 : part > 1 ? 1 : part) * 255 + 0.5f);
}

// Rounds to the nearest whole number, and halves to the even one: 2.5 becomes 2, and 3.5 becomes 4. The
// result doesn't depend on the rounding mode of the process.
double RoundToEven(double value);
template <class Int = int>
Int RoundToInt(double value) {
    return ToInt<Int>(RoundToEven(value));
}

inline float Clamp01(float value) { return value < 0 ? 0 : value > 1 ? 1 : value; }
// From `a` at t = 0 to `b` at t = 1. Lerp never leaves this range, LerpUnclamped goes on beyond both ends.
inline float Lerp(float a, float b, float t) { return a + (b - a) * Clamp01(t); }
inline float LerpUnclamped(float a, float b, float t) { return a + (b - a) * t; }
// From 0 to 1 like its argument, but with a slow start and a slow end.
inline float SmoothStep(float zeroToOne) { return zeroToOne * zeroToOne * (3 - 2 * zeroToOne); }
// Where `value` lies between `a` and `b`, from 0 to 1.
inline float InverseLerp(float a, float b, float value) {
    return a == b ? 0 : Clamp01((value - a) / (b - a));
}
// `from`, moved by `step` in the direction of `to`, but not beyond it.
inline float MoveTowards(float from, float to, float step) {
    return std::abs(to - from) <= step ? to : from + std::copysign(step, to - from);
}

// While `value` grows, the result of Repeat goes from 0 to `length` and starts again at 0. The result of
// PingPong goes from 0 to `length` and back.
float Repeat(float value, float length);
float PingPong(float value, float length);

// The next three functions take angles in degrees and go the shorter way round: DeltaAngle(350, 10) is 20.
float DeltaAngle(float from, float to);
float LerpAngle(float a, float b, float t);
float MoveTowardsAngle(float from, float to, float step);

// Whether two numbers differ by no more than rounding errors.
bool Approximately(float a, float b);

// Moves a value towards `to` for one frame of `deltaTime` seconds, quickly at first and gently at the end,
// without going past the goal. Arrives after about `smoothTime` seconds, or later if `maxSpeed`, the largest
// change per second, is too low for that. The caller keeps `velocity` from frame to frame.
float SmoothDamp(float from, float to, float& velocity, float smoothTime, float maxSpeed, float deltaTime);

// Smooth noise from 0 to 1 that repeats every 256 units.
float PerlinNoise(float x, float y);

}  // namespace engine
