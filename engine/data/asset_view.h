#pragma once

#include <memory>
#include <string_view>

namespace engine {

// What Resources::Bytes gives, for large files: the system brings each part when it is looked at, into memory
// that it keeps anyway. None when there is no such asset.
std::shared_ptr<const std::string_view> ViewAsset(std::string_view path, std::string_view extension);

}  // namespace engine
