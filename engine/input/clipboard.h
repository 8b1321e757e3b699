#pragma once

#include <string>

namespace engine {

// The text that the player copied last, in the game or in another program. A game without a window has a
// clipboard of its own, which lasts for the run.
struct Clipboard {
    static void Set(const std::string& text);
    static std::string Text();
};

}  // namespace engine
