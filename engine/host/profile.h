#pragma once

#include <string>

namespace engine {

// Fills the settings store with the entries of `tours/profiles/NAME.json`, so that a script or a test starts
// with a player who has already made some progress. An empty name writes nothing, which means a new player.
// An entry "like" names another profile, which is written first. So a profile only has to list what differs
// from the other one.
void ApplyProfile(const std::string& name);

}  // namespace engine
