#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Commands that play the game in place of a person, one a line; docs/hosts.md lists them. What runs is the
// game itself, so a tap goes the way of a finger and misses a button that something covers.
class Script {
public:
    struct Command {
        std::string verb;
        std::vector<std::string> words;  // what follows
        std::string rest;                // the same as it stands
        int line = 0;
    };

    // Raises an error that names the line for anything that is no command.
    Script(std::string_view text, std::string name);

    // What its first line asks the host to start from; empty for a new player, none without such a line.
    std::optional<std::string> Profile() const;

    // Begins to play in the run of the game that is going on, from the end of the next frame. The end is told
    // with false after a line that failed, which is in the log.
    void Play(std::function<void(bool)> onEnd) const;

private:
    std::vector<Command> commands;
    std::string name;
};

}  // namespace engine
