#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace engine {

// The options of the command line. HostOptions::Help describes them for the user. The host (host.h) is the
// part of the engine that runs the game, with a window or without one.
struct HostOptions {
    std::string scene;               // empty for the game's first scene
    std::string script;              // the file with the commands (script.h); empty when a person plays
    std::string data;                // the folder for the player's files; empty for the host's usual folder
    int width = 1280, height = 720;  // pixels
    bool hasSize = false;            // whether the command line gave the size
    std::optional<std::uint64_t> seed;  // for the random numbers; if it is missing, the host chooses a seed
    bool wantsHelp = false;

    // Takes the arguments of main(). Raises an error for an unknown option, and for a value that is missing
    // or wrong.
    static HostOptions Parse(int count, const char* const* arguments);
    static const char* Help();  // the text that --help prints
};

}  // namespace engine
