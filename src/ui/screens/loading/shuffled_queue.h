#pragma once

#include <algorithm>
#include <vector>

#include "engine/core/random.h"

// The order in which the loading screens show enemies and hints. It is random at first. Whatever has been
// shown moves to the end, so that others come before it is shown again.
namespace Orvale {

inline std::vector<int> ShuffledQueue(std::vector<int> ids) {
    for (std::size_t i = 0; i < ids.size(); ++i)
        std::swap(ids[i], ids[engine::Random::Range(static_cast<int>(i), static_cast<int>(ids.size()))]);
    return ids;
}

inline void MoveToEnd(std::vector<int>& queue, int id) {
    const auto place = std::ranges::find(queue, id);
    if (place != queue.end()) std::rotate(place, place + 1, queue.end());
}

}  // namespace Orvale
