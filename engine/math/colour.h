#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/math/vector.h"

namespace engine {

// Red, green, blue and alpha, usually from 0 to 1.
struct Colour {
    float r = 1, g = 1, b = 1, a = 1;

    static constexpr Colour White() { return {1, 1, 1, 1}; }
    static constexpr Colour Black() { return {0, 0, 0, 1}; }
    static constexpr Colour Clear() { return {0, 0, 0, 0}; }  // transparent
    // From a number such as 0xFF8000, whose digits are RRGGBB.
    static constexpr Colour Hex(unsigned rgb, float alpha = 1) {
        const auto part = [rgb](int shift) { return static_cast<float>((rgb >> shift) & 255) / 255; };
        return {part(16), part(8), part(0), alpha};
    }
    // Reads "#RGB", "#RRGGBB" or "#RRGGBBAA", with or without "#". Also knows common English names, and the
    // colours of the UI's theme, which can be followed by an alpha: "red", "Mint", "Ink 0.6". No value for
    // any other text.
    static std::optional<Colour> Parse(std::string_view text);
    // The UI's theme registers here the function that finds its colours by name. If the theme and the English
    // names share a name, Parse returns the theme's colour.
    static void SetNames(std::optional<Colour> (*find)(std::string_view name));

    constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Colour operator*(float s) const { return {r * s, g * s, b * s, a * s}; }
    constexpr Colour operator*(const Colour& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Colour operator+(const Colour& o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    constexpr bool operator==(const Colour&) const = default;
    std::string ToHex() const;                 // "RRGGBBAA"
    constexpr std::uint32_t ToBytes() const {  // red is the lowest byte, alpha the highest
        return ToByte(r) | ToByte(g) << 8 | ToByte(b) << 16 | static_cast<std::uint32_t>(ToByte(a)) << 24;
    }
};

inline Colour Lerp(const Colour& a, const Colour& b, float t) {
    t = Clamp01(t);
    return a * (1 - t) + b * t;
}

}  // namespace engine
