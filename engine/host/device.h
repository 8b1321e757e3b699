#pragma once

#include <string>

namespace engine {

// The machine on which the game runs. What the system doesn't tell is empty or 0.
struct Device {
    std::string model, name, system;  // the machine's product name, its host name, and the kernel's version
    int memory = 0;                   // megabytes
    std::string processor;
    int cores = 0;
    int processorSpeed = 0;  // megahertz

    // ---- These are only known while the game has a window.
    std::string graphics;           // the name of the graphics card, without the driver's additions
    std::string graphicsInterface;  // OpenGL and its version
    int graphicsMemory = 0;         // megabytes; half of `memory` for a card without memory of its own

    static Device Current();
};

}  // namespace engine
