#pragma once

#include <cstdint>
#include <limits>

namespace Orvale {

// Tables have prices only up to some level, although levels have no end. This function returns the price of
// the level that is `levels` levels after the last row, whose price is `last`. Each level adds `step`. A
// result that is below 0 or too high for an int becomes the highest int, so that nothing gets cheap by an
// overflow.
inline int GrownAmount(int last, int step, std::int64_t levels) {
    constexpr std::int64_t kHighest = std::numeric_limits<int>::max();
    const std::int64_t amount = last + step * levels;
    return static_cast<int>(amount < 0 || amount > kHighest ? kHighest : amount);
}

}  // namespace Orvale
