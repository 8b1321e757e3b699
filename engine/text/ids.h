#pragma once

#include <algorithm>
#include <string>
#include <string_view>

namespace engine {

// Whoever knows an id of a player can act for him: what is written down shows only its end.
inline std::string EndOfId(std::string_view id) {
    return id.empty() ? "" : "…" + std::string(id.substr(id.size() - std::min<std::size_t>(id.size(), 4)));
}

}  // namespace engine
