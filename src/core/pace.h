#pragma once

#include <algorithm>
#include <cmath>

#include "engine/core/time.h"

// Functions to call once a frame. They make things happen at the same speed at every frame rate.
namespace Orvale {

// Returns true once every `every` seconds. The caller keeps `left`, the seconds until the next time. If a
// frame comes late, the next interval is shorter by that much.
inline bool TakeBeat(float& left, float every) {
    constexpr float kRoundingError = 1e-4f;  // of a sum of many frame times, in seconds
    left -= engine::Time::Delta();
    if (left > kRoundingError) return false;
    left = std::max(left + every, 0.0f);
    return true;
}

// For a value that covers a part of the distance to its goal in each frame: `ofSixtieth` is that part at 60
// frames a second, and the result is the part for the length of the current frame.
inline float ShareOfFrame(float ofSixtieth) {
    return 1 - std::pow(1 - ofSixtieth, engine::Time::Delta() * 60);
}

}  // namespace Orvale
