#pragma once

#include "engine/math/colour.h"

// The colours of assets/UI/Theme.json that code needs, as constants. A test checks that both are the same.
// Coral and gold are only for small parts of a screen.
namespace engine::Palette {

inline constexpr Colour Ink = Colour::Hex(0x14122A);  // edges, dimmed backgrounds
inline constexpr Colour PanelTop = Colour::Hex(0x2C2753), PanelBottom = Colour::Hex(0x1A1738);  // a gradient
inline constexpr Colour Rim = Colour::Hex(0x8C82C8);  // around panels
inline constexpr Colour Text = Colour::Hex(0xFFF3DC), QuietText = Colour::Hex(0xB9B2E4);
inline constexpr Colour Plain = Colour::Hex(0x5A509C);  // ordinary buttons
inline constexpr Colour Gold = Colour::Hex(0xFFCB45);   // numbers, coins
inline constexpr Colour Ember = Colour::Hex(0xFF9A5C);  // orange, for texts that should be noticed
inline constexpr Colour Coral = Colour::Hex(0xFF4D5A);  // danger, fire
inline constexpr Colour Mint = Colour::Hex(0x57D9A3);   // health, start
inline constexpr Colour Blue = Colour::Hex(0x5CB8FF);   // armour
// Levels of difficulty.
inline constexpr Colour Easy = Colour::Hex(0x3FBF8A), Medium = Colour::Hex(0xF0A830);
inline constexpr Colour Hard = Colour::Hex(0xE8485A), Boss = Colour::Hex(0x8E4FD0);
// Rarities.
inline constexpr Colour Common = Colour::Hex(0x8E86A3), Uncommon = Colour::Hex(0x3FBF8A);
inline constexpr Colour Rare = Colour::Hex(0x5CB8FF), Legendary = Colour::Hex(0xF0A830);
inline constexpr Colour Mythical = Colour::Hex(0xC04CF0);

}  // namespace engine::Palette
