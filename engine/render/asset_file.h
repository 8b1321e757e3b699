#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The text of assets/PATH + ending; none when there is no such file.
std::optional<std::string> ReadAssetFile(std::string_view path, std::string_view ending);

}  // namespace engine
