#include "engine/core/lzf.h"

#include <liblzf/lzf.h>

#include <algorithm>
#include <cerrno>

// A stream says neither its own length nor that of its contents. So both ways try with a likely size and with
// more until it fits.
namespace engine {

std::string PackLzf(std::string_view bytes) {
    if (bytes.empty()) return {};
    std::string packed(bytes.size() * 2 + 16, '\0');
    while (true) {
        const unsigned size = lzf_compress(bytes.data(), static_cast<unsigned>(bytes.size()), packed.data(),
                                           static_cast<unsigned>(packed.size()));
        if (size > 0) return packed.substr(0, size);
        packed.resize(packed.size() * 2);
    }
}

std::optional<std::string> UnpackLzf(std::string_view packed, std::size_t most) {
    if (packed.empty()) return "";
    for (std::size_t room = packed.size() * 4;; room *= 4) {
        std::string bytes(std::min(room, most), '\0');
        const unsigned size = lzf_decompress(packed.data(), static_cast<unsigned>(packed.size()),
                                             bytes.data(), static_cast<unsigned>(bytes.size()));
        if (size > 0) {
            bytes.resize(size);
            return bytes;
        }
        if (errno != E2BIG || room >= most) return std::nullopt;
    }
}

}  // namespace engine
