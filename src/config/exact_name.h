#pragma once

#include <optional>
#include <string_view>

#include "engine/core/error.h"
#include "engine/text/format.h"

namespace Orvale {

// A value by its name in the exact letter case, or by its number.
template <engine::DescribedEnumeration Enum>
std::optional<Enum> ParseExactName(std::string_view text) {
    const auto* named = DescribedEnum(Enum{}).Find(text);
    if (named && named->name == text) return static_cast<Enum>(named->value);
    if (const auto number = engine::ParseInt(text)) return static_cast<Enum>(*number);
    return std::nullopt;
}

// The same for cells that must hold one.
template <engine::DescribedEnumeration Enum>
Enum ExactName(std::string_view text) {
    if (const auto value = ParseExactName<Enum>(text)) return *value;
    throw engine::Error(engine::Format("\"{0}\" is not a valid {1}", text, DescribedEnum(Enum{}).name));
}

}  // namespace Orvale
