#pragma once

#include <string_view>

#include "engine/data/value.h"

namespace Orvale {

// What a server has answered in JSON; null for anything else, which is logged without its text.
engine::Value ReadJsonAnswer(std::string_view body);

}  // namespace Orvale
