#pragma once

#include <vector>

#include "engine/math/vector.h"

namespace engine {

// A part of a solid that isn't drawn. There are four forms:
// - With a `way` and a positive radius: a round shaft, which begins at `point`.
// - With a `way` and a negative radius: a cone, whose tip is at `point`. The cone's radius at the end of the
//   way is -radius. The solid crumbles towards the rim of the cone.
// - Without a `way`, with a positive radius: a ball around `point`.
// - Without a `way`, with a negative radius: everything outside of such a ball.
struct Hole {
    // The most holes that one object can have. This is the length of `holeAt` in SolidPixel.glsl.
    static constexpr std::size_t kMost = 4;

    int bone = 0;  // the bone in whose space the hole is, as a number in Model::Bones; -1 for the world
    Vec3 point;
    Vec3 way;  // from `point` to the end of the shaft or cone
    float radius = 0;
    float flakesLeft = 0;  // only for a cone: the part of the solid that stays inside, as flakes

    bool operator==(const Hole&) const = default;
};

using HoleMask = std::vector<Hole>;  // all holes of one object

}  // namespace engine
