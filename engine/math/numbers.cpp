#include "engine/math/numbers.h"

#include <array>

namespace engine {

double RoundToEven(double value) {
    const double floor = std::floor(value);
    const double part = value - floor;
    if (part != 0.5) return std::isfinite(value) ? (part < 0.5 ? floor : floor + 1) : value;
    return std::fmod(floor, 2) == 0 ? floor : floor + 1;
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
    return std::abs(b - a) <
           std::max(1e-6f * std::max(std::abs(a), std::abs(b)), std::numeric_limits<float>::denorm_min() * 8);
}

float SmoothDamp(float from, float to, float& velocity, float smoothTime, float maxSpeed, float deltaTime) {
    if (deltaTime <= 0) return from;
    smoothTime = std::max(0.0001f, smoothTime);
    const float omega = 2 / smoothTime;
    const float x = omega * deltaTime;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const float maxChange = maxSpeed * smoothTime;
    const float change = std::clamp(from - to, -maxChange, maxChange);
    const float target = from - change;
    const float temp = (velocity + omega * change) * deltaTime;
    velocity = (velocity - omega * temp) * decay;
    float result = target + (change + temp) * decay;
    if ((to - from > 0) == (result > to)) {  // never past the goal
        result = to;
        velocity = 0;
    }
    return result;
}

namespace {

// A fixed shuffle of 0 to 255, made with a small generator of its own so that the noise never changes.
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

float NoiseSlope(int hash, float x, float y) {
    const float u = (hash & 1) ? -x : x;
    const float v = (hash & 2) ? -y : y;
    return (hash & 4) ? u + v * 0.5f : v + u * 0.5f;
}

}  // namespace

float PerlinNoise(float x, float y) {
    const auto& order = NoiseOrder();
    const float cellX = std::floor(x), cellY = std::floor(y);
    const int column = ToInt(std::fmod(cellX, 256.0f)) & 255;
    const int row = ToInt(std::fmod(cellY, 256.0f)) & 255;
    const float u = x - cellX, v = y - cellY;
    const auto fade = [](float t) { return t * t * t * (t * (t * 6 - 15) + 10); };
    const int a = order[column] + row, b = order[column + 1] + row;
    const float top = LerpUnclamped(NoiseSlope(order[a], u, v), NoiseSlope(order[b], u - 1, v), fade(u));
    const float bottom =
        LerpUnclamped(NoiseSlope(order[a + 1], u, v - 1), NoiseSlope(order[b + 1], u - 1, v - 1), fade(u));
    return Clamp01(LerpUnclamped(top, bottom, fade(v)) * 0.6667f + 0.5f);
}

}  // namespace engine
