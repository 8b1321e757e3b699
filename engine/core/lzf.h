#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Fast packing of bytes as a plain LZF stream, which any LZF reader unpacks.
std::string PackLzf(std::string_view bytes);

// None when the stream is damaged, or holds more than `most` bytes.
std::optional<std::string> UnpackLzf(std::string_view packed, std::size_t most = 64 << 20);

}  // namespace engine
