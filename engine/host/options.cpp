#include "engine/host/options.h"

#include <string_view>

#include "engine/core/error.h"
#include "engine/text/format.h"

namespace engine {

namespace {

// Reads a size such as "1280x720".
void ReadSize(std::string_view text, HostOptions& options) {
    constexpr int kLeast = 16, kMost = 16384;  // pixels
    const auto isAllowed = [](std::optional<int> pixels) {
        return pixels && *pixels >= kLeast && *pixels <= kMost;
    };
    // The place of the "x". If it is missing, the height is an empty text, which is refused below.
    const std::size_t cross = std::min(text.find('x'), text.size());
    const std::optional<int> width = ParseInt(text.substr(0, cross));
    const std::optional<int> height = ParseInt(text.substr(std::min(cross + 1, text.size())));
    if (!isAllowed(width) || !isAllowed(height))
        throw Error("\"" + std::string(text) + "\" is not a size; write it like 1280x720");
    options.width = *width;
    options.height = *height;
    options.hasSize = true;
}

}  // namespace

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
        const auto takeValue = [&]() -> std::string {
            ++i;
            if (i >= count) throw Error(std::string(option) + " needs a value");
            return arguments[i];
        };
        if (option == "--scene") {
            options.scene = takeValue();
        } else if (option == "--script") {
            options.script = takeValue();
        } else if (option == "--data") {
            options.data = takeValue();
        } else if (option == "--size") {
            ReadSize(takeValue(), options);
        } else if (option == "--seed") {
            const std::string text = takeValue();
            options.seed = ParseInt<std::uint64_t>(text);
            if (!options.seed) throw Error("\"" + text + "\" is not a seed; use a whole number");
        } else if (option == "--help") {
            options.wantsHelp = true;
        } else if (option != "--headless") {
            // "--headless" is allowed and changes nothing here: ./play has already started the program that
            // runs without a screen.
            throw Error("there is no option " + std::string(option));
        }
    }
    return options;
}

}  // namespace engine
