#pragma once

#include <algorithm>

#include "engine/core/time.h"

namespace Orvale {

// True once in each interval, and as often at any frame rate: how late a frame comes counts for the next time.
// `left` is the time until then.
inline bool TakeBeat(float& left, float every) {
    constexpr float kAlmost = 1e-4f;  // what sums of frames are off by
    if ((left -= engine::Time::Delta()) > kAlmost) return false;
    left = std::max(left + every, 0.0f);
    return true;
}

}  // namespace Orvale
