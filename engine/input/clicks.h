#pragma once

namespace engine {

// Presses at one place, each within a second of the one before. Those that come while input is blocked count,
// too.
struct Clicks {
    double began = 0;            // in real time
    bool areOnOneWidget = true;  // false once two of them were on different ones
    double reachedWidgetAt = 0;  // when the first of them was on the widget that the last one was on

    static Clicks Last();
    static void NoteWidget(const void* widget);  // that the latest one was on; called by the touch routing
};

}  // namespace engine
