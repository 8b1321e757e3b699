#pragma once

namespace engine {

// Presses at one place, each within a second of the one before. Those that come while input is blocked count,
// too.
struct Clicks {
    double began = 0;            // in real time
    bool areOnOneWidget = true;  // false once two of them have met different ones
    double met = 0;              // when they came to the last one

    static Clicks Last();
    static void Meet(const void* widget);  // the last of them, says who routes them
};

}  // namespace engine
