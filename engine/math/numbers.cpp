#include "engine/math/numbers.h"

#include <array>

namespace engine {

double RoundToEven(double value) {
    if (!std::isfinite(value)) return value;
    const double floor = std::floor(value);
    const double part = value - floor;
    const bool isHalf = part == 0.5, isFloorEven = std::fmod(floor, 2) == 0;
    const bool roundsDown = isHalf ? isFloorEven : part < 0.5;
    return roundsDown ? floor : floor + 1;
}

float Repeat(float value, float length) {
    return std::clamp(value - std::floor(value / length) * length, 0.0f, length);
}

float PingPong(float value, float length) { return length - std::abs(Repeat(value, length * 2) - length); }

float DeltaAngle(float from, float to) {
    const float delta = Repeat(to - from, 360);
    return delta > 180 ? delta - 360 : delta;
}

float LerpAngle(float a, float b, float t) { return a + DeltaAngle(a, b) * Clamp01(t); }

float MoveTowardsAngle(float from, float to, float step) {
    const float delta = DeltaAngle(from, to);
    return std::abs(delta) < step ? to : MoveTowards(from, from + delta, step);
}

bool Approximately(float a, float b) {
    const float larger = std::max(std::abs(a), std::abs(b));
    // The second limit is for numbers that are nearly 0.
    return std::abs(b - a) < std::max(1e-6f * larger, std::numeric_limits<float>::denorm_min() * 8);
}

float SmoothDamp(float from, float to, float& velocity, float smoothTime, float maxSpeed, float deltaTime) {
    if (deltaTime <= 0) return from;
    // The value moves like a critically damped spring. `omega` is the spring's angular frequency.
    smoothTime = std::max(0.0001f, smoothTime);
    const float omega = 2 / smoothTime;
    const float x = omega * deltaTime;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);  // nearly exp(-x)
    // `change` is how far the value is from the goal. It is limited, because the speed grows with it.
    const float maxChange = maxSpeed * smoothTime;
    const float change = std::clamp(from - to, -maxChange, maxChange);
    const float target = from - change;
    const float temp = (velocity + omega * change) * deltaTime;
    velocity = (velocity - omega * temp) * decay;
    const float result = target + (change + temp) * decay;
    const bool isBeyondGoal = (to - from > 0) == (result > to);
    if (!isBeyondGoal) return result;
    velocity = 0;
    return to;
}

namespace {

// The numbers from 0 to 255 in a fixed random order. The table holds them twice, so that the sum of two of
// them is a valid index, too. The order comes from a small generator in this function, not from the game's
// random numbers, so that the noise is the same in every run.
const std::array<std::uint8_t, 512>& NoiseOrder() {
    static const auto order = [] {
        std::array<std::uint8_t, 512> table{};
        for (int i = 0; i < 256; ++i) table[i] = static_cast<std::uint8_t>(i);
        std::uint32_t state = 0x9E3779B9u;
        for (int i = 255; i > 0; --i) {
            state = state * 1664525u + 1013904223u;
            std::swap(table[i], table[(state >> 16) % (i + 1)]);
        }
        std::copy_n(table.begin(), 256, table.begin() + 256);
        return table;
    }();
    return order;
}

// The height at (x, y) of a slope through (0, 0). The lowest bits of `hash` choose one of eight slopes.
float NoiseSlope(int hash, float x, float y) {
    const float u = (hash & 1) ? -x : x;
    const float v = (hash & 2) ? -y : y;
    return (hash & 4) ? u + v * 0.5f : v + u * 0.5f;
}

}  // namespace

// The plane is divided into cells of size 1. Each corner of a cell has a slope of its own, and a point in the
// cell gets a smooth mixture of the four.
float PerlinNoise(float x, float y) {
    const auto& order = NoiseOrder();
    const float cellX = std::floor(x), cellY = std::floor(y);
    // `& 255` makes negative numbers positive.
    const int column = ToInt(std::fmod(cellX, 256.0f)) & 255;
    const int row = ToInt(std::fmod(cellY, 256.0f)) & 255;
    const float u = x - cellX, v = y - cellY;  // the place within the cell
    const auto fade = [](float t) { return t * t * t * (t * (t * 6 - 15) + 10); };
    const int left = order[column] + row, right = order[column + 1] + row;
    const float atBottom =
        LerpUnclamped(NoiseSlope(order[left], u, v), NoiseSlope(order[right], u - 1, v), fade(u));
    const float atTop = LerpUnclamped(NoiseSlope(order[left + 1], u, v - 1),
                                      NoiseSlope(order[right + 1], u - 1, v - 1), fade(u));
    const float height = LerpUnclamped(atBottom, atTop, fade(v));  // from -0.75 to 0.75
    return Clamp01(height * 0.6667f + 0.5f);
}

}  // namespace engine
