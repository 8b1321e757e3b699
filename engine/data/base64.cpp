#include "engine/data/base64.h"

#include "engine/core/error.h"

namespace engine {

namespace {
constexpr std::string_view kBase64Signs = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
}

// Three bytes are four signs of 6 bits; "=" fills up the last four.

std::string ToBase64(std::string_view bytes) {
    std::string text;
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        const std::string_view group = bytes.substr(i, 3);
        unsigned bits = 0;
        for (std::size_t k = 0; k < 3; ++k)
            bits = bits << 8 | (k < group.size() ? static_cast<unsigned char>(group[k]) : 0);
        for (std::size_t k = 0; k < 4; ++k)
            text += k <= group.size() ? kBase64Signs[bits >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

std::string FromBase64(std::string_view text) {
    std::string bytes;
    const std::size_t end = text.substr(0, text.find('=')).size();
    if (text.size() % 4 != 0 || text.size() - end > 2 || text.find_first_not_of('=', end) != text.npos)
        throw Error("the text is not Base64");
    unsigned bits = 0;
    for (std::size_t i = 0; i < end; ++i) {
        const std::size_t sign = kBase64Signs.find(text[i]);
        if (sign == kBase64Signs.npos) throw Error("the text is not Base64");
        bits = bits << 6 | static_cast<unsigned>(sign);
        if (i % 4 > 0) bytes += static_cast<char>(bits >> (6 - 2 * (i % 4)));
    }
    return bytes;
}

}  // namespace engine
