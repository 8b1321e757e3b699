#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A script plays the game in place of a person. Each line is a command; docs/hosts.md lists them. The game
// gets the same input as from a person, so a tap can't reach a button that something covers.
class Script {
public:
    struct Command {
        std::string verb;
        std::vector<std::string> words;  // the words after the verb
        std::string rest;                // the text after the verb as it was written, with its spaces
        int line = 0;                    // counted from 1
    };

    // Raises an error that names the line if a command is unknown or wrongly written.
    Script(std::string_view text, std::string name);

    // NAME if the script begins with "profile NAME", which chooses the player to start with (profile.h). The
    // name is empty for a new player. Scripts without such a line give no value.
    std::optional<std::string> Profile() const;

    // Plays the script in the current run of the game, from the end of the next frame on. After a command
    // that failed `onEnd` gets false, and the log names the line.
    void Play(std::function<void(bool succeeded)> onEnd) const;

private:
    std::vector<Command> commands;
    std::string name;  // the file's name, for messages
};

}  // namespace engine
