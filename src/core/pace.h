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

// How much to go now of a way of which a sixtieth of a second takes this share of what is left.
inline float EachSixtieth(float share) { return 1 - std::pow(1 - share, engine::Time::Delta() * 60); }

}  // namespace Orvale
