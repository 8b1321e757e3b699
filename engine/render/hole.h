#pragma once

#include <vector>

#include "engine/math/vector.h"

namespace engine {

// A round shaft through solids, inside which nothing of them is drawn. Without a way it is a ball, and with a
// radius below 0 all but that ball.
struct Hole {
    static constexpr std::size_t kMost = 4;  // in one thing; the length of `holeAt` in SolidPixel.glsl

    int bone = 0;  // of the model; the rest is seen from there. -1: the world
    Vec3 point;    // where it begins
    Vec3 way;      // from there to its end
    float radius = 0;
    float left = 0;  // with a radius below 0 and a way: how much of them stays there, as flakes

    bool operator==(const Hole&) const = default;
};

using HoleMask = std::vector<Hole>;

}  // namespace engine
