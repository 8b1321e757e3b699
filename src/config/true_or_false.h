#pragma once

#include <string_view>

#include "engine/core/error.h"
#include "engine/text/format.h"

namespace Orvale {

// The value of a text cell that must say "True" or "False", in any letter case.
inline bool TrueOrFalse(std::string_view cell) {
    if (const auto value = engine::ParseBool(cell)) return *value;
    throw engine::Error(engine::Format("\"{0}\" is neither True nor False", cell));
}

}  // namespace Orvale
