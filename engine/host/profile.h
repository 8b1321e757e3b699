#pragma once

#include <string>

namespace engine {

// Fills the settings store with the entries of `tours/profiles/NAME.json`, so that a script or a test starts
// with a player who has already come so far. An empty name writes nothing, which means a new player. If a
// profile has an entry "like", the profile of that name is written first.
void ApplyProfile(const std::string& name);

}  // namespace engine
