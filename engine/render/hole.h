#pragma once

#include <vector>

#include "engine/math/vector.h"

namespace engine {

// Where nothing of a solid is drawn:
// - with a way: inside a round shaft. If the radius is below 0 it is a cone, which begins with nothing at
//   `point`, has that radius at the end of the way, and crumbles towards its rim.
// - without a way: inside a ball. If the radius is below 0, everywhere but inside that ball.
struct Hole {
    static constexpr std::size_t kMost = 4;  // in one thing; the length of `holeAt` in SolidPixel.glsl

    int bone = 0;  // of the model; the rest is seen from there. -1: the world
    Vec3 point;    // where it begins
    Vec3 way;      // from there to its end
    float radius = 0;
    float flakesLeft = 0;  // of a cone: how much of the solid stays in it, as flakes

    bool operator==(const Hole&) const = default;
};

using HoleMask = std::vector<Hole>;

}  // namespace engine
