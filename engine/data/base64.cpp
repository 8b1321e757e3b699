#include "engine/data/base64.h"

#include "engine/core/error.h"

namespace engine {

namespace {
constexpr std::string_view kBase64Characters =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
}

// Each group of three bytes becomes four characters, which stand for 6 bits each. If the last group has only
// one or two bytes, "=" fills it up to four characters.

std::string ToBase64(std::string_view bytes) {
    std::string text;
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        const std::string_view group = bytes.substr(i, 3);
        unsigned bits = 0;
        for (std::size_t k = 0; k < 3; ++k)
            bits = bits << 8 | (k < group.size() ? static_cast<unsigned char>(group[k]) : 0);
        for (std::size_t k = 0; k < 4; ++k)  // a group of n bytes needs n + 1 characters
            text += k <= group.size() ? kBase64Characters[bits >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

std::string FromBase64(std::string_view text) {
    std::string bytes;
    const std::size_t end = text.substr(0, text.find('=')).size();
    const std::size_t padding = text.size() - end;
    const bool isPaddedWrongly = padding > 2 || text.find_first_not_of('=', end) != text.npos;
    if (text.size() % 4 != 0 || isPaddedWrongly) throw Error("the text is not Base64");
    unsigned bits = 0;
    for (std::size_t i = 0; i < end; ++i) {
        const std::size_t digit = kBase64Characters.find(text[i]);
        if (digit == kBase64Characters.npos) throw Error("the text is not Base64");
        bits = bits << 6 | static_cast<unsigned>(digit);
        // From the second character of a group on, each one completes a byte. Its other bits
        // begin the next byte.
        const std::size_t placeInGroup = i % 4;
        if (placeInGroup > 0) bytes += static_cast<char>(bits >> (6 - 2 * placeInGroup));
    }
    return bytes;
}

}  // namespace engine
