#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Compresses bytes quickly. Any LZF library can unpack the result.
std::string PackLzf(std::string_view bytes);

constexpr std::size_t kMostUnpacked = 64 << 20;  // 64 MB
// Returns nothing if the packed bytes are damaged, or if their contents are longer than `most` bytes.
std::optional<std::string> UnpackLzf(std::string_view packed, std::size_t most = kMostUnpacked);

}  // namespace engine
