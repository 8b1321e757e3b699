#pragma once

#include "engine/math/colour.h"
#include "engine/math/vector.h"

namespace engine {

// Darkness in the picture of one camera, over still solids and the sky, and over everything else that is not
// near a place.
struct Veil {
    static constexpr Colour kColour = Colour::Hex(0x14122A);

    Vec3 around;
    float begins = 0, isFull = 1;  // metres from there
    float amount = 0;              // from 0 to 1
};

}  // namespace engine
