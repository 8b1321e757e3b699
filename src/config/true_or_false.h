#pragma once

#include <string_view>

#include "engine/core/error.h"
#include "engine/text/format.h"

namespace Orvale {

// Reads a cell that must be "True" or "False". Capital letters don't matter.
inline bool TrueOrFalse(std::string_view cell) {
    if (const auto value = engine::ParseBool(cell)) return *value;
    throw engine::Error(engine::Format("\"{0}\" is neither True nor False", cell));
}

}  // namespace Orvale
