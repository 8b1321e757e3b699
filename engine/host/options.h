#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace engine {

// What the command line says about a run.
struct HostOptions {
    std::string scene;   // empty: the first of the game
    std::string script;  // a file of commands
    std::string data;    // the folder for the player's files; empty: the host's usual one
    int width = 1280, height = 720;
    bool hasSize = false;  // it was said
    std::optional<std::uint64_t> seed;
    bool wantsHelp = false;

    // Raises an error for an option that there is not, or one without its value.
    static HostOptions Parse(int count, const char* const* arguments);
    static const char* Help();
};

}  // namespace engine
