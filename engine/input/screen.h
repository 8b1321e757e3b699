#pragma once

#include "engine/math/vector.h"

namespace engine {

// What the game is shown on, in pixels. Points on it count from its lower left corner.
class Screen {
public:
    static Vec2 Size();
    static void SetSize(Vec2 pixels);  // by the host

    // What notches and round corners take away: left, bottom, right, top.
    static Vec4 UnsafeEdges();
    static void SetUnsafeEdges(const Vec4& pixels);
};

}  // namespace engine
