#pragma once

#include <functional>
#include <optional>

#include "engine/math/vector.h"

namespace engine {

// What shadows fall on. The game tells how high the ground below a place is, or that there is none; as long
// as it doesn't, shadows lie at the feet of whoever casts them.
struct ShadowGround {
    static ShadowGround& Current();

    std::function<std::optional<float>(Vec3 place)> heightBelow;
};

}  // namespace engine
