#pragma once

#include "engine/math/vector.h"

namespace engine {

// The area in which the game is shown: its window, or a screenshot. All values are pixels. Points count from
// the lower left corner.
class Screen {
public:
    static Vec2 Size();
    static void SetSize(Vec2 pixels);  // called by the host

    // The width of the strips in which a notch or round corners may hide something: left, bottom, right, top.
    static Vec4 UnsafeEdges();
    static void SetUnsafeEdges(const Vec4& pixels);
};

}  // namespace engine
