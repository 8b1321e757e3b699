#pragma once

#include <algorithm>
#include <string>
#include <string_view>

namespace engine {

// Gives the last four signs of an id, after "…". Logs and journals contain no whole ids, because anybody who
// knows a player's id can act for him.
inline std::string EndOfId(std::string_view id) {
    constexpr std::size_t kShown = 4;
    if (id.empty()) return "";
    return "…" + std::string(id.substr(id.size() - std::min(id.size(), kShown)));
}

}  // namespace engine
