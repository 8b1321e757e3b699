#pragma once

#include <algorithm>
#include <string_view>

namespace Orvale {

// Where the sign after the one at `at` begins.
inline std::size_t NextSign(std::string_view text, std::size_t at) {
    do ++at;
    while (at < text.size() && (text[at] & 0xC0) == 0x80);
    return std::min(at, text.size());
}

}  // namespace Orvale
