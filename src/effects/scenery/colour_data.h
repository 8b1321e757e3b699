#pragma once

#include <optional>
#include <string_view>

#include "engine/math/colour.h"

namespace Orvale {

// Reads the colour of a gun skin's muzzle flash: red, green, blue and alpha, as in "255:128:0:255". The
// result is empty unless the text has four parts. A part that is no number counts as 255.
std::optional<engine::Colour> ParseColourData(std::string_view colorData);

}  // namespace Orvale
