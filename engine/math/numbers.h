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

// Floating point to integer: truncates, saturates at the type's ends, and gives 0 for not-a-number.
template <class Int = int, std::floating_point Real>
constexpr Int ToInt(Real value) {
    if (value != value) return 0;
    if (value >= static_cast<Real>(std::numeric_limits<Int>::max())) return std::numeric_limits<Int>::max();
    if (value <= static_cast<Real>(std::numeric_limits<Int>::min())) return std::numeric_limits<Int>::min();
    return static_cast<Int>(value);
}

// A sum that stays at the type's ends instead of overflowing.
constexpr int AddClamped(int a, int b) { return ToInt(static_cast<double>(a) + b); }

// From 0 to 1 becomes from 0 to 255.
constexpr std::uint8_t ToByte(float part) {
    return ToInt<std::uint8_t>((part < 0 ? 0 : part > 1 ? 1 : part) * 255 + 0.5f);
}

// Halves round to the even neighbour, whatever rounding mode the process is in.
double RoundToEven(double value);
template <class Int = int>
Int RoundToInt(double value) {
    return ToInt<Int>(RoundToEven(value));
}

inline float Clamp01(float value) { return value < 0 ? 0 : value > 1 ? 1 : value; }
inline float Lerp(float a, float b, float t) { return a + (b - a) * Clamp01(t); }
inline float LerpUnclamped(float a, float b, float t) { return a + (b - a) * t; }
inline float SmoothStep(float zeroToOne) { return zeroToOne * zeroToOne * (3 - 2 * zeroToOne); }
inline float InverseLerp(float a, float b, float value) {
    return a == b ? 0 : Clamp01((value - a) / (b - a));
}
inline float MoveTowards(float from, float to, float step) {
    return std::abs(to - from) <= step ? to : from + std::copysign(step, to - from);
}

// `value` wrapped into [0, length).
float Repeat(float value, float length);
float PingPong(float value, float length);

// Angles in degrees; the shorter way round.
float DeltaAngle(float from, float to);
float LerpAngle(float a, float b, float t);
float MoveTowardsAngle(float from, float to, float step);

// Equal but for the rounding of single precision.
bool Approximately(float a, float b);

// Critically damped approach that reaches `to` in about `smoothTime`; the caller keeps `velocity`.
float SmoothDamp(float from, float to, float& velocity, float smoothTime, float maxSpeed, float deltaTime);

// Smooth noise from 0 to 1 that repeats every 256 units.
float PerlinNoise(float x, float y);

}  // namespace engine
