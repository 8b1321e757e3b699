#pragma once

#include <optional>
#include <string_view>

#include "engine/core/type_info.h"
#include "engine/math/colour.h"

// The colours and styles of assets/UI/Theme.json. The colours that code needs often are also in palette.h.
namespace engine::Theme {

std::optional<Colour> FindColour(std::string_view name);  // "Mint", or with an alpha "Ink 0.6"
Colour ColourOf(std::string_view name);                   // raises an error when there is none

// The fields that words such as "Value Mint Centre" give a widget of this type. Each word is a style of the
// type or of a base, a colour (a number after it is its alpha) or a place; later ones count more.
Value StyleOf(const TypeInfo& widget, std::string_view words);

}  // namespace engine::Theme
