#pragma once

#include "engine/core/time.h"
#include "engine/input/clicks.h"
#include "engine/input/input.h"

namespace Orvale {

// A player often clicks twice or more where one click is enough. If a new box or button appears under the
// pointer in the meantime, the later clicks must not press it. The functions here help to recognise them.

// Ignores all input for a moment. GUIManager and the message boxes call this whenever something opens.
inline void IgnoreSecondClick() {
    constexpr float kDoubleClick = 0.4f;  // seconds
    engine::Input::Block(kDoubleClick);
}

// The engine counts quick clicks at the same place as one series. This function tells whether the series has
// begun on another button, which has disappeared since. Then the last click was meant for that button, too. A
// button that costs something, begins an ad or leads to another screen ignores such a click.
inline bool IsForAnotherButton() { return !engine::Clicks::Last().areOnOneWidget; }
// The same for a button that begins an ad. An ad costs the player nothing, so the button only ignores clicks
// in the first second after it has appeared.
inline bool IsForAnotherButtonThanAd() {
    constexpr double kGuarded = 1;  // seconds
    return IsForAnotherButton() &&
           engine::Time::ExactUnscaledNow() < engine::Clicks::Last().reachedWidgetAt + kGuarded;
}
// Whether the series of clicks has begun before `time`. If a "Yes" has cost something at `time`, such a click
// was still meant for that "Yes".
inline bool HasBeenClickingSince(double time) { return engine::Clicks::Last().began < time; }

}  // namespace Orvale
