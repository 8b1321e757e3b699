#pragma once

#include "engine/math/colour.h"
#include "engine/math/vector.h"

namespace engine {

// Darkness that lies over all but what is near a place, in the picture of one camera: over solids, effects,
// pictures in the world, and the sky.
struct Veil {
    static constexpr Colour kColour = Colour::Hex(0x14122A);

    Vec3 around;
    float begins = 0, isFull = 1;  // metres from there
    float amount = 0;              // from 0 to 1
};

}  // namespace engine
