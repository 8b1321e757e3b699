#pragma once

#include <string_view>

#include "engine/data/value.h"

namespace Orvale {

// Reads a server's answer. If it is not valid JSON, the result is null, and the log gets a warning that
// doesn't contain the answer.
engine::Value ReadJsonAnswer(std::string_view body);

}  // namespace Orvale
