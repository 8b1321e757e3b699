#include "engine/host/options.h"

#include <string_view>

#include "engine/core/error.h"
#include "engine/text/format.h"

namespace engine {

const char* HostOptions::Help() {
    return R"(Options:
  --scene NAME       starts with the scene assets/Scenes/NAME.json
  --script FILE      runs the commands in this file (docs/hosts.md)
  --data FOLDER      keeps saves and settings in this folder
  --size 1280x720    sets the size of the window or of screenshots; by default the window fits the screen
  --seed N           seeds the random numbers, so that a run can be repeated
  --headless         runs without a screen and as fast as possible, until the script ends; without a script,
                     for ten seconds of game time
  --help             shows this list
)";
}

HostOptions HostOptions::Parse(int count, const char* const* arguments) {
    HostOptions options;
    for (int i = 1; i < count; ++i) {
        const std::string_view option = arguments[i];
        const auto value = [&]() -> std::string {
            if (i + 1 >= count) throw Error(std::string(option) + " needs a value");
            return arguments[++i];
        };
        if (option == "--scene") {
            options.scene = value();
        } else if (option == "--script") {
            options.script = value();
        } else if (option == "--data") {
            options.data = value();
        } else if (option == "--size") {
            const std::string text = value();
            const auto cross = std::min(text.find('x'), text.size());
            const auto width = ParseInt(text.substr(0, cross));
            const auto height = ParseInt(std::string_view(text).substr(std::min(cross + 1, text.size())));
            if (!width || !height || *width < 16 || *height < 16 || *width > 16384 || *height > 16384)
                throw Error("\"" + text + "\" is not a size; write it like 1280x720");
            options.width = *width;
            options.height = *height;
            options.hasSize = true;
        } else if (option == "--seed") {
            const std::string text = value();
            options.seed = ParseInt<std::uint64_t>(text);
            if (!options.seed) throw Error("\"" + text + "\" is not a seed; use a whole number");
        } else if (option == "--help") {
            options.wantsHelp = true;
        } else if (option != "--headless") {  // by that one ./play has chosen the program that runs now
            throw Error("there is no option " + std::string(option));
        }
    }
    return options;
}

}  // namespace engine
