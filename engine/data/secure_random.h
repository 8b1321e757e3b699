#pragma once

#include <cstddef>
#include <string>

namespace engine {

// Random bytes from the system, which nobody can predict. They are for ids and keys. What happens in the game
// uses Random, so that a run can be repeated.
std::string SecureRandomBytes(std::size_t count);

}  // namespace engine
