#pragma once

namespace engine {

// Presses at one place, each within a second of the one before. Those that come while input is blocked count,
// too.
struct Clicks {
    int count = 0;
    double began = 0;  // in real time

    static Clicks Last();
};

}  // namespace engine
