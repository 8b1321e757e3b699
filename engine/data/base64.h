#pragma once

#include <string>
#include <string_view>

namespace engine {

std::string ToBase64(std::string_view bytes);
// Raises an error when the text is not Base64.
std::string FromBase64(std::string_view text);

}  // namespace engine
