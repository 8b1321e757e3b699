#pragma once

#include <algorithm>
#include <string_view>

namespace Orvale {

// Returns where the next character begins, if one begins at `at`. In UTF-8, a character can have several
// bytes. All but the first have the form 10xxxxxx.
inline std::size_t NextSign(std::string_view text, std::size_t at) {
    do ++at;
    while (at < text.size() && (text[at] & 0xC0) == 0x80);
    return std::min(at, text.size());
}

}  // namespace Orvale
