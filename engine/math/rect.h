#pragma once

#include "engine/math/vector.h"

namespace engine {

// A rectangle with horizontal and vertical sides. x and y are its lower left corner.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    static constexpr Rect Between(Vec2 low, Vec2 high) {
        return {low.x, low.y, high.x - low.x, high.y - low.y};
    }

    constexpr float Left() const { return x; }
    constexpr float Right() const { return x + width; }
    constexpr float Bottom() const { return y; }
    constexpr float Top() const { return y + height; }
    constexpr Vec2 Corner() const { return {x, y}; }  // the lower left one
    constexpr Vec2 Size() const { return {width, height}; }
    constexpr Vec2 Centre() const { return {x + width / 2, y + height / 2}; }
    constexpr bool IsEmpty() const { return !(width > 0 && height > 0); }
    constexpr bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < Right() && p.y < Top(); }

    constexpr Rect Moved(Vec2 by) const { return {x + by.x, y + by.y, width, height}; }
    constexpr Rect Grown(float by) const { return {x - by, y - by, width + 2 * by, height + 2 * by}; }
    // The area that both rectangles cover. Its width or height is 0 if they don't overlap.
    constexpr Rect Common(const Rect& o) const {
        const Vec2 low{std::max(x, o.x), std::max(y, o.y)};
        const Vec2 high{std::min(Right(), o.Right()), std::min(Top(), o.Top())};
        return Between(low, {std::max(low.x, high.x), std::max(low.y, high.y)});
    }
};

}  // namespace engine
