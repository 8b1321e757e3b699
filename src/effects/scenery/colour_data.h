#pragma once

#include <optional>
#include <string_view>

#include "engine/math/colour.h"

namespace Orvale {

// The colour of a gun skin's flash: red, green, blue and alpha. Nothing unless it has four parts; one that is
// no number counts as 255.
std::optional<engine::Colour> ParseColourData(std::string_view colorData);  // "255:128:0:255"

}  // namespace Orvale
