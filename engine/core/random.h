#pragma once

#include <cstdint>

#include "engine/math/rotation.h"

namespace engine {

// A sequence of random numbers. The same seed gives the same sequence on every machine.
class RandomSource {
public:
    explicit RandomSource(std::uint64_t seed) : state(seed) {}

    std::uint64_t Bits();  // 64 random bits, which can also be the seed of another source
    float Value() { return Range(0.0f, 1.0f); }  // from 0 to 1, includes both ends
    float Range(float from, float to);           // includes both ends
    // Leaves `to` out: Range(2, 5) gives 2, 3 or 4, and Range(5, 2) gives 5, 4 or 3. If both are equal, the
    // result is that number.
    int Range(int from, int to);

    Vec3 InsideUnitSphere();
    Vec3 OnUnitSphere();  // a random direction
    Vec2 InsideUnitCircle();
    engine::Rotation Rotation();

    // Code that saves the state and sets it later gets the same numbers again from that point on.
    std::uint64_t State() const { return state; }
    void SetState(std::uint64_t saved) { state = saved; }

private:
    std::uint64_t state;
};

// The source that the whole game shares. FrameLoop::Start sets its seed, so that a run can be repeated.
// Visual effects have sources of their own, because each number that they took from this one would change the
// game.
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
