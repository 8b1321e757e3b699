#pragma once

#include "engine/math/colour.h"

namespace engine {

// Colours over a surface that keep its shading: what was black turns `dark`, what was white turns `bright`.
struct Wash {
    Vec3 dark, bright;  // times the amount
    float amount = 0;
    float glow = 0;  // how much of its light is its own

    // With another one over it.
    Wash Under(const Colour& otherDark, const Colour& otherBright, float share, float otherGlow) const {
        return {Lerp(dark, {otherDark.r, otherDark.g, otherDark.b}, share),
                Lerp(bright, {otherBright.r, otherBright.g, otherBright.b}, share), Lerp(amount, 1, share),
                Lerp(glow, otherGlow, share)};
    }
};

}  // namespace engine
