#include "engine/core/random.h"

#include "engine/core/per_run.h"

// The generator is SplitMix64: one number of state, which a fixed step moves on and a few multiplications
// mix. Points in a circle or sphere are drawn from the square or cube around it until one lies inside; that
// needs no sine or cosine, whose last digits differ between machines.
namespace engine {

namespace {
PerRun<RandomSource> sharedSource(RandomSource(1));
}

std::uint64_t RandomSource::Bits() {
    std::uint64_t bits = state += 0x9E3779B97F4A7C15;
    bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
    return bits ^ bits >> 31;
}

float RandomSource::Range(float from, float to) {
    constexpr double kSteps = (1 << 24) - 1;
    const double part = static_cast<double>(Bits() >> 40) / kSteps;
    const auto value = static_cast<float>(from + (static_cast<double>(to) - from) * part);
    return std::clamp(value, std::min(from, to), std::max(from, to));
}

int RandomSource::Range(int from, int to) {
    const std::int64_t length = std::int64_t{to} - from;
    const std::uint64_t bits = Bits();
    if (length == 0) return from;
    const auto step = static_cast<std::int64_t>(bits % static_cast<std::uint64_t>(std::abs(length)));
    return static_cast<int>(length > 0 ? from + step : from - step);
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
        if (point.SquaredLength() > 1e-4f) return point.Normalized();
    }
}

Rotation RandomSource::Rotation() {
    while (true) {
        const Vec2 a = InsideUnitCircle(), b = InsideUnitCircle();
        if (b.SquaredLength() < 1e-4f) continue;
        const float scale = std::sqrt((1 - a.SquaredLength()) / b.SquaredLength());
        return {a.x, a.y, b.x * scale, b.y * scale};
    }
}

RandomSource& Random::Shared() { return *sharedSource; }

}  // namespace engine
