#pragma once

#include <algorithm>
#include <cmath>
#include <utility>

namespace Orvale {

// Converts a stored record of damage, such as the most damage to a raid boss. In older versions each gun
// level did 12 % more damage than the one before. Since then this is true only up to level 15, and each later
// level does 3.5 % more. Without the conversion, players could never beat their old records.
//
// The result is the factor by which the stored damage has to be multiplied. `scale` is stored with the
// damage, and notes that the conversion is done. From then on the result is 1.
inline double BringToScale(int& scale, int gunLevel) {
    constexpr int kIsConverted = 1, kLastSteepLevel = 15;
    constexpr double kGrowthBefore = 1.12, kGrowthNow = 1.035;
    const int oldScale = std::exchange(scale, kIsConverted);
    if (oldScale == kIsConverted) return 1;
    return std::pow(kGrowthNow / kGrowthBefore, std::max(gunLevel - kLastSteepLevel, 0));
}

}  // namespace Orvale
