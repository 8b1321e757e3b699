#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/vector.h"

// The letters of the installed fonts. Needs no window.
namespace engine::font {

struct Face {
    bool bold = false, slanted = false;
    bool operator==(const Face&) const = default;
};

// All faces share these, in parts of the size, so that a line never changes its height with its letters.
inline constexpr float kAscent = 1.0f, kDescent = 0.28f;

bool Has(char32_t sign);  // else it is drawn as an empty box

// How far the next letter stands from this one, in parts of the size.
float Advance(char32_t sign, Face face);

// Coverage from 0 to 255, rows from the top.
struct Bitmap {
    int width = 0, height = 0;
    int left = 0, top = 0;  // where its upper left corner lies, seen from the pen: right and up
    std::vector<std::uint8_t> cover;
};

// `size` in pixels; `edge` makes the letter fatter on all sides; `shift` moves it right by a part of a pixel.
Bitmap Draw(char32_t sign, Face face, float size, float edge, float shift);

// Fills closed shapes given in pixels, y up from the lower left corner; where they overlap they add up.
Bitmap Fill(const std::vector<std::vector<Vec2>>& shapes, int width, int height);

}  // namespace engine::font
