#pragma once

#include <optional>
#include <string_view>

#include "engine/core/type_info.h"
#include "engine/math/colour.h"

// The colours and styles of assets/UI/Theme.json. The colours that code needs often are also in palette.h.
namespace engine::Theme {

std::optional<Colour> FindColour(std::string_view name);  // "Mint", or with an alpha "Ink 0.6"
Colour ColourOf(std::string_view name);                   // raises an error if there is no such colour

// The fields that words such as "Value Mint Centre" give a widget of this type. Each word is a style of this
// type or of a base class, a colour (which a number can follow as its alpha), or a place. If two words set
// the same field, the later word counts.
Value StyleOf(const TypeInfo& widget, std::string_view words);

}  // namespace engine::Theme
