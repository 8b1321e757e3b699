#include "engine/core/lzf.h"

#include <liblzf/lzf.h>

#include <algorithm>
#include <cerrno>

// The library needs to know in advance how long its result can be, but packed bytes don't say how long their
// contents are. So both functions first try a likely size, and then larger ones until the result fits.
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
    for (std::size_t room = packed.size() * 4; true; room *= 4) {
        std::string bytes(std::min(room, most), '\0');
        const unsigned size = lzf_decompress(packed.data(), static_cast<unsigned>(packed.size()),
                                             bytes.data(), static_cast<unsigned>(bytes.size()));
        if (size > 0) {
            bytes.resize(size);
            return bytes;
        }
        const bool needsMoreRoom = errno == E2BIG;  // any other error means that the bytes are damaged
        if (!needsMoreRoom || room >= most) return std::nullopt;
    }
}

}  // namespace engine
