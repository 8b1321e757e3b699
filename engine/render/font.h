#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/vector.h"

// Draws letters and other signs of the installed fonts, and icons. Works without a window.
namespace engine::font {

struct Face {
    bool bold = false, slanted = false;
    bool operator==(const Face&) const = default;
};

// How far a line reaches above and below its baseline, as parts of the font size. These are the same for all
// fonts, so that the height of a line doesn't depend on its letters.
inline constexpr float kAscent = 1.0f, kDescent = 0.28f;

bool Has(char32_t sign);  // false if no installed font has the sign, so that Draw gives an empty box

// The distance from this letter to the next, as a part of the font size.
float Advance(char32_t sign, Face face);

struct Bitmap {
    int width = 0, height = 0;
    // How far the upper left corner lies to the right of the pen, and above the baseline.
    int left = 0, top = 0;
    // How much of each pixel is covered, from 0 to 255. The top row comes first.
    std::vector<std::uint8_t> cover;
};

// `size` is the font size in pixels. `edge` makes the letter fatter by so many pixels on each side. `shift`
// moves the letter to the right by a part of a pixel.
Bitmap Draw(char32_t sign, Face face, float size, float edge, float shift);

// Draws filled shapes, which may overlap. Their corners are in pixels from the lower left.
Bitmap Fill(const std::vector<std::vector<Vec2>>& shapes, int width, int height);

}  // namespace engine::font
