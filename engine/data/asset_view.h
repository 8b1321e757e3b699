#pragma once

#include <memory>
#include <string_view>

namespace engine {

// The bytes of an asset, or nullptr when it is missing. `extension` is like ".wav". Large files are better
// read by this function than by Resources::Bytes: it maps the file into memory, so that the system reads each
// part only when it is used.
std::shared_ptr<const std::string_view> ViewAsset(std::string_view path, std::string_view extension);

}  // namespace engine
