#pragma once

#include <cstdint>
#include <string_view>

namespace Orvale {

// Computes the check value of a command. The game server computes it, too, and so finds out whether the
// command has arrived undamaged and comes from this game. Only the game and the server know the seed.
struct Fhash {
    static std::int32_t hash(std::string_view bytes);  // with the seed HASH_KEY_COMMAND of ServerSettings
    static std::int32_t hash(std::string_view bytes, std::int32_t seed);
    static std::int32_t hashString(std::string_view text) { return hash(text); }  // another name for hash
};

}  // namespace Orvale
