#pragma once

#include <optional>
#include <string_view>

#include "engine/core/type_info.h"
#include "engine/math/colour.h"

// The colours and styles of assets/UI/Theme.json. The colours that code needs often are also in palette.h.
namespace engine::Theme {

std::optional<Colour> FindColour(std::string_view name);  // "Mint", or with an alpha "Ink 0.6"
Colour ColourOf(std::string_view name);                   // raises an error if there is no such colour

// The fields of a widget of this type that `words` set, as data. In "Value Mint Centre" the words are a style
// of labels, a colour and a place. Styles of a base class count, too, and a number after a colour is its
// alpha. If two words set the same field, the later word counts.
Value StyleOf(const TypeInfo& widget, std::string_view words);

}  // namespace engine::Theme
