#pragma once

#include "engine/math/vector.h"

namespace engine {

// What the game is shown on, in pixels. Points on it count from its lower left corner.
class Screen {
public:
    static Vec2 Size();
    static void SetSize(Vec2 pixels);  // by the host
};

}  // namespace engine
