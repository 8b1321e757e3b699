#pragma once

#include <cstdint>
#include <string_view>

namespace Orvale {

// The check value by which the game server knows that a command has arrived whole, and comes from this game.
struct Fhash {
    static std::int32_t hash(std::string_view bytes);  // with the seed of NetworkInfos
    static std::int32_t hash(std::string_view bytes, std::int32_t seed);
    static std::int32_t hashString(std::string_view text) { return hash(text); }
};

}  // namespace Orvale
