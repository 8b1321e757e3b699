#pragma once

#include <string>

namespace engine {

// What the player has copied, here or in another program. Without a window it is kept for the run.
struct Clipboard {
    static void Set(const std::string& text);
    static std::string Text();
};

}  // namespace engine
