#pragma once

#include <functional>
#include <optional>

#include "engine/math/vector.h"

namespace engine {

// The ground on which shadows of moving things lie.
struct ShadowGround {
    static ShadowGround& Current();

    // Set by the game: gives the height of the ground below a place, or nothing if there is no ground, and so
    // no shadow. Without this function, a shadow lies at the height of the thing that casts it.
    std::function<std::optional<float>(Vec3 place)> heightBelow;
};

}  // namespace engine
