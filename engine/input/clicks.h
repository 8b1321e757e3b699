#pragma once

namespace engine {

// A series of quick clicks at one place of the screen, each less than a second after the previous click. If
// one button disappears and another one appears at its place, the series tells which of them the player meant
// to click. Clicks while the input is blocked belong to the series, too. Times are real seconds.
struct Clicks {
    double began = 0;            // when the first click came
    bool areOnOneWidget = true;  // false once the clicks have hit two different widgets
    double reachedWidgetAt = 0;  // when the clicks first hit the widget that they hit now

    static Clicks Last();  // the latest series
    // Called by the touch routing, with the widget that the latest click has hit.
    static void NoteWidget(const void* widget);
};

}  // namespace engine
