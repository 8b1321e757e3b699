#pragma once

#include <string>

namespace engine {

// What the game runs on. Texts are empty and numbers 0 where the system doesn't tell.
struct Device {
    std::string model, name, system;
    int memory = 0;  // megabytes
    std::string processor;
    int cores = 0;
    int processorSpeed = 0;  // megahertz

    // Known while there is a window.
    std::string graphics;  // the name alone, without what drivers add
    std::string graphicsInterface;
    int graphicsMemory = 0;  // megabytes; half of the system's where the two are shared

    static Device Current();
};

}  // namespace engine
