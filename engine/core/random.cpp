#include "engine/core/random.h"

#include "engine/core/per_run.h"

// The generator is SplitMix64: each call adds a fixed number to the state, and returns the state with its
// bits mixed.
//
// For a random point in a circle or sphere, points in the square or cube around it are tried until one lies
// inside. This needs no sine or cosine, whose last digits differ between machines.
namespace engine {

namespace {
PerRun<RandomSource> sharedSource(RandomSource(/*seed=*/1));  // until FrameLoop::Start sets a seed

// Random vectors with a smaller squared length are not used, because dividing by their length is inexact.
constexpr float kLeastSquaredLength = 1e-4f;
}  // namespace

std::uint64_t RandomSource::Bits() {
    state += 0x9E3779B97F4A7C15;
    std::uint64_t bits = state;
    bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
    return bits ^ bits >> 31;
}

float RandomSource::Range(float from, float to) {
    constexpr int kUsedBits = 24;  // the precision of a float
    constexpr double kLargest = (1 << kUsedBits) - 1;
    const double share = static_cast<double>(Bits() >> (64 - kUsedBits)) / kLargest;  // from 0 to 1
    const auto value = static_cast<float>(from + (static_cast<double>(to) - from) * share);
    return std::clamp(value, std::min(from, to), std::max(from, to));  // against rounding errors
}

int RandomSource::Range(int from, int to) {
    const std::int64_t length = std::int64_t{to} - from;
    const std::uint64_t bits = Bits();  // even an empty range uses up one random number
    if (length == 0) return from;
    const auto distance = static_cast<std::int64_t>(bits % static_cast<std::uint64_t>(std::abs(length)));
    return static_cast<int>(length > 0 ? from + distance : from - distance);
}

Vec2 RandomSource::InsideUnitCircle() {
    while (true) {
        const float x = Range(-1.0f, 1.0f), y = Range(-1.0f, 1.0f);
        if (x * x + y * y <= 1) return {x, y};
    }
}

Vec3 RandomSource::InsideUnitSphere() {
    while (true) {
        const float x = Range(-1.0f, 1.0f), y = Range(-1.0f, 1.0f), z = Range(-1.0f, 1.0f);
        if (x * x + y * y + z * z <= 1) return {x, y, z};
    }
}

Vec3 RandomSource::OnUnitSphere() {
    while (true) {
        const Vec3 point = InsideUnitSphere();
        if (point.SquaredLength() > kLeastSquaredLength) return point.Normalized();
    }
}

// Marsaglia's method: two random points in a circle give the four numbers of the rotation. All rotations are
// equally likely.
Rotation RandomSource::Rotation() {
    while (true) {
        const Vec2 a = InsideUnitCircle(), b = InsideUnitCircle();
        if (b.SquaredLength() < kLeastSquaredLength) continue;
        const float scale = std::sqrt((1 - a.SquaredLength()) / b.SquaredLength());
        return {a.x, a.y, b.x * scale, b.y * scale};
    }
}

RandomSource& Random::Shared() { return *sharedSource; }

}  // namespace engine
