#pragma once

#include <string>
#include <string_view>

namespace engine {

std::string ToBase64(std::string_view bytes);
// Raises an error for anything that ToBase64 doesn't write.
std::string FromBase64(std::string_view text);

}  // namespace engine
