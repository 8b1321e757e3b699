#pragma once

#include <cstdint>
#include <limits>

namespace Orvale {

// A price some levels beyond the last written one, each of which adds `step`. One that can't be written, or
// would be below 0, is the highest that there is.
inline int GrownAmount(int last, int step, std::int64_t levels) {
    constexpr std::int64_t kHighest = std::numeric_limits<int>::max();
    const std::int64_t amount = last + step * levels;
    return static_cast<int>(amount < 0 || amount > kHighest ? kHighest : amount);
}

}  // namespace Orvale
