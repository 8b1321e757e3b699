#pragma once

#include <algorithm>
#include <vector>

#include "engine/core/random.h"

// The order in which the loading screens show things: by chance at first, and what was shown goes last.
namespace Orvale {

inline std::vector<int> ShuffledQueue(std::vector<int> ids) {
    for (std::size_t i = 0; i < ids.size(); ++i)
        std::swap(ids[i], ids[engine::Random::Range(static_cast<int>(i), static_cast<int>(ids.size()))]);
    return ids;
}

inline void MoveToEnd(std::vector<int>& queue, int id) {
    if (const auto place = std::ranges::find(queue, id); place != queue.end())
        std::rotate(place, place + 1, queue.end());
}

}  // namespace Orvale
