#include "engine/math/colour.h"

#include <array>
#include <cctype>

namespace engine {

namespace {
struct NamedColour {
    std::string_view name;
    unsigned rgb;
};
// The names and values of web pages: "green" is a dark green there, and "lime" the brightest one.
constexpr std::array kNamed{
    NamedColour{"white", 0xFFFFFF},   NamedColour{"black", 0x000000},  NamedColour{"red", 0xFF0000},
    NamedColour{"green", 0x008000},   NamedColour{"lime", 0x00FF00},   NamedColour{"blue", 0x0000FF},
    NamedColour{"yellow", 0xFFFF00},  NamedColour{"cyan", 0x00FFFF},   NamedColour{"aqua", 0x00FFFF},
    NamedColour{"magenta", 0xFF00FF}, NamedColour{"orange", 0xFFA500}, NamedColour{"purple", 0x800080},
    NamedColour{"grey", 0x808080},    NamedColour{"gray", 0x808080},   NamedColour{"silver", 0xC0C0C0},
    NamedColour{"brown", 0xA52A2A}};
std::optional<Colour> (*findThemeColour)(std::string_view) = nullptr;
}  // namespace

void Colour::SetNames(std::optional<Colour> (*find)(std::string_view)) { findThemeColour = find; }

std::optional<Colour> Colour::Parse(std::string_view text) {
    if (findThemeColour && !text.starts_with('#')) {
        const std::optional<Colour> ofTheme = findThemeColour(text);
        if (ofTheme) return ofTheme;
    }
    for (const NamedColour& named : kNamed)
        if (named.name == text) return Hex(named.rgb);
    if (text.starts_with('#')) text.remove_prefix(1);
    if (text.size() != 3 && text.size() != 6 && text.size() != 8) return std::nullopt;
    std::array<unsigned, 8> digits{};
    for (std::size_t i = 0; i < text.size(); ++i) {
        constexpr int kToSmallLetter = 32;  // the bit in which "a" differs from "A"
        const char c = text[i];
        if (!std::isxdigit(static_cast<unsigned char>(c))) return std::nullopt;
        const bool isDecimal = std::isdigit(static_cast<unsigned char>(c));
        digits[i] = isDecimal ? c - '0' : (c | kToSmallLetter) - 'a' + 10;
    }
    const auto twoDigits = [&](int i) { return static_cast<float>(digits[i] * 16 + digits[i + 1]) / 255; };
    const auto oneDigit = [&](int i) { return static_cast<float>(digits[i]) / 15; };
    if (text.size() == 3) return Colour{oneDigit(0), oneDigit(1), oneDigit(2), 1};
    return Colour{twoDigits(0), twoDigits(2), twoDigits(4), text.size() == 8 ? twoDigits(6) : 1};
}

std::string Colour::ToHex() const {
    std::string text;
    for (const float part : {r, g, b, a}) {
        const int value = RoundToInt(Clamp01(part) * 255);
        text += "0123456789ABCDEF"[value / 16];
        text += "0123456789ABCDEF"[value % 16];
    }
    return text;
}

}  // namespace engine
