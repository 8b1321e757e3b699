#include "net/fhash.h"

#include "net/network_infos.h"

namespace Orvale {

namespace {

// Shifts the value like a signed number: the highest bit is copied into the new places.
std::uint32_t ShiftedRight(std::uint32_t value, int bits) {
    return static_cast<std::uint32_t>(static_cast<std::int32_t>(value) >> bits);
}

}  // namespace

std::int32_t Fhash::hash(std::string_view bytes) {
    return hash(bytes, NetworkInfos::Servers().HASH_KEY_COMMAND);
}

// Mixes the bytes in groups of four, then the one to three bytes that are left, and at the end all bits of
// the result. The numbers have no meaning of their own, but the server uses the same ones, so they must not
// change.
std::int32_t Fhash::hash(std::string_view bytes, std::int32_t seed) {
    auto h = static_cast<std::uint32_t>(bytes.size()) + static_cast<std::uint32_t>(seed);
    const auto byte = [&](std::size_t i) { return std::uint32_t{static_cast<unsigned char>(bytes[i])}; };
    const auto pair = [&](std::size_t i) { return byte(i) + 256 * byte(i + 1); };

    for (; bytes.size() >= 4; bytes.remove_prefix(4)) {
        h += pair(0);
        h = h ^ h << 16 ^ pair(2) << 11;
        h += ShiftedRight(h, 11);
    }
    switch (bytes.size()) {
        case 3:
            h += pair(0);
            h ^= h << 16;
            h ^= byte(2) << 18;
            h += ShiftedRight(h, 11);
            break;
        case 2:
            h += pair(0);
            h ^= h << 11;
            h += ShiftedRight(h, 17);
            break;
        case 1:
            h += byte(0);
            h ^= h << 10;
            h += ShiftedRight(h, 1);
            break;
    }
    h ^= h << 3;
    h += ShiftedRight(h, 5);
    h ^= h << 4;
    h += ShiftedRight(h, 17);
    h ^= h << 25;
    h += ShiftedRight(h, 6);
    return static_cast<std::int32_t>(h);
}

}  // namespace Orvale
