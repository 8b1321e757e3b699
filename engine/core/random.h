#pragma once

#include <cstdint>

#include "engine/math/rotation.h"

namespace engine {

// Random numbers from a seed: the same ones on every machine.
class RandomSource {
public:
    explicit RandomSource(std::uint64_t seed) : state(seed) {}

    std::uint64_t Bits();  // also a good seed for another source
    float Value() { return Range(0.0f, 1.0f); }
    float Range(float from, float to);  // both ends included
    int Range(int from, int to);        // `to` excluded, unless both are the same

    Vec3 InsideUnitSphere();
    Vec3 OnUnitSphere();
    Vec2 InsideUnitCircle();
    engine::Rotation Rotation();

    std::uint64_t State() const { return state; }
    void SetState(std::uint64_t saved) { state = saved; }

private:
    std::uint64_t state;
};

// The source that the whole game shares. The host seeds it.
class Random {
public:
    static RandomSource& Shared();
    static void Seed(std::uint64_t seed) { Shared() = RandomSource(seed); }

    static std::uint64_t Bits() { return Shared().Bits(); }
    static float Value() { return Shared().Value(); }
    static float Range(float from, float to) { return Shared().Range(from, to); }
    static int Range(int from, int to) { return Shared().Range(from, to); }
    static Vec3 InsideUnitSphere() { return Shared().InsideUnitSphere(); }
    static Vec3 OnUnitSphere() { return Shared().OnUnitSphere(); }
    static Vec2 InsideUnitCircle() { return Shared().InsideUnitCircle(); }
    static engine::Rotation Rotation() { return Shared().Rotation(); }
};

}  // namespace engine
