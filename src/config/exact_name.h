#pragma once

#include <optional>
#include <string_view>

#include "engine/core/error.h"
#include "engine/text/format.h"

namespace Orvale {

// The value of an enumeration from its name or its number. Capital letters in the name matter, unlike in
// engine::ParseEnum. Any whole number is accepted, even if the enumeration has no name for it. The result is
// empty if the text is neither a name nor a number.
template <engine::DescribedEnumeration Enum>
std::optional<Enum> ParseExactName(std::string_view text) {
    const auto* named = DescribedEnum(Enum{}).Find(text);
    if (named && named->name == text) return static_cast<Enum>(named->value);
    if (const auto number = engine::ParseInt(text)) return static_cast<Enum>(*number);
    return std::nullopt;
}

// Does the same for a cell that must contain such a value. Any other text raises an error.
template <engine::DescribedEnumeration Enum>
Enum ExactName(std::string_view text) {
    if (const auto value = ParseExactName<Enum>(text)) return *value;
    throw engine::Error(engine::Format("\"{0}\" is not a valid {1}", text, DescribedEnum(Enum{}).name));
}

}  // namespace Orvale
