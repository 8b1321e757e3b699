#pragma once

#include "engine/math/colour.h"
#include "engine/math/vector.h"

namespace engine {

// Darkens the picture of one camera, so that only what is near one place stands out, such as an enemy at his
// last hit. The sky and solids that never move are dark everywhere. Everything else is dark only at a
// distance from that place.
struct Veil {
    static constexpr Colour kColour = Colour::Hex(0x14122A);

    Vec3 around;                   // the place that stays bright
    float begins = 0, isFull = 1;  // metres from `around` where the darkness begins and is full
    float amount = 0;              // from 0, without a veil, to 1
};

}  // namespace engine
