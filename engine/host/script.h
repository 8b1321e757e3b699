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
        std::string verb;                // the first word, such as "tap"
        std::vector<std::string> words;  // the words after the verb
        std::string rest;                // the text after the verb as it was written, with its spaces
        int line = 0;                    // counted from 1
    };

    // Raises an error that names the line if a command is unknown or wrongly written.
    Script(std::string_view text, std::string name);

    // The name in the first line "profile NAME", which chooses the player to start with (profile.h). An empty
    // name means a new player. There is no value if the script doesn't begin with such a line.
    std::optional<std::string> Profile() const;

    // Starts the script in the current run of the game. After the last command `onEnd` gets true. If a
    // command fails, the script ends there, `onEnd` gets false, and the log names the line.
    void Play(std::function<void(bool succeeded)> onEnd) const;

private:
    std::vector<Command> commands;
    std::string name;  // the file's name, for messages
};

}  // namespace engine
