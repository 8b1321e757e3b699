#pragma once

#include <algorithm>
#include <cmath>

#include "engine/core/time.h"

// What is asked in each frame, and goes on as fast at any frame rate.
namespace Orvale {

// True once in each interval: how late a frame comes counts for the next time. `left` is the time until then.
inline bool TakeBeat(float& left, float every) {
    constexpr float kAlmost = 1e-4f;  // what sums of frames are off by
    if ((left -= engine::Time::Delta()) > kAlmost) return false;
    left = std::max(left + every, 0.0f);
    return true;
}

// For what comes nearer to its goal in each frame: the share of the rest that this frame takes, when a
// sixtieth of a second takes `ofSixtieth`.
inline float ShareOfFrame(float ofSixtieth) {
    return 1 - std::pow(1 - ofSixtieth, engine::Time::Delta() * 60);
}

}  // namespace Orvale
