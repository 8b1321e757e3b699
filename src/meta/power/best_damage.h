#pragma once

#include <algorithm>
#include <cmath>
#include <utility>

namespace Orvale {

// Each gun level once did 12 % more than the one before, also after the first 15. Damage that a record keeps
// from that time is multiplied by this, once, or the player could never beat it. `scale` notes it in the
// record.
inline double BringToScale(int& scale, int gunLevel) {
    constexpr int kNow = 1, kLastSteepLevel = 15;
    if (std::exchange(scale, kNow) == kNow) return 1;
    return std::pow(1.035 / 1.12, std::max(gunLevel - kLastSteepLevel, 0));
}

}  // namespace Orvale
