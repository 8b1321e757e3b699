#pragma once

#include "engine/math/colour.h"

namespace engine {

// Two colours that replace those of a surface but keep its shading: black turns into `dark`, white into
// `bright`.
struct Wash {
    Vec3 dark, bright;  // already multiplied by `amount`
    float amount = 0;   // from 0, where the surface keeps its own colours, to 1
    float glow = 0;     // from 0, where lamps light the surface, to 1, where it shines by itself

    // Gives this wash with a second one over it. `share` tells how much the second one covers, from 0 to 1.
    Wash Under(const Colour& otherDark, const Colour& otherBright, float share, float otherGlow) const {
        return {Lerp(dark, {otherDark.r, otherDark.g, otherDark.b}, share),
                Lerp(bright, {otherBright.r, otherBright.g, otherBright.b}, share), Lerp(amount, 1, share),
                Lerp(glow, otherGlow, share)};
    }
};

}  // namespace engine
