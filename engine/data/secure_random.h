#pragma once

#include <cstddef>
#include <string>

namespace engine {

// Bytes that nobody can guess, from the system's generator: for ids and keys, never for the game's dice.
std::string SecureRandomBytes(std::size_t count);

}  // namespace engine
