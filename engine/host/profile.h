#pragma once

#include <string>

namespace engine {

// Writes the entries of `tours/profiles/NAME.json` into the settings store: a player to start from. An empty
// name is a new player. "like" in the file names another profile that it builds on.
void ApplyProfile(const std::string& name);

}  // namespace engine
