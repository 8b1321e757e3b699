#pragma once

#include "engine/core/time.h"
#include "engine/input/clicks.h"
#include "engine/input/input.h"

namespace Orvale {

// For whatever opens under the pointer: a double click must not answer what it has just asked.
inline void IgnoreSecondClick() { engine::Input::Block(0.4f); }

// For buttons that cost something, begin an ad or lead away. Whoever clicks his way on at one place means
// those that were there before: one that comes there meanwhile hears him after a second's rest, and elsewhere
// at once.
inline bool IsForAnotherButton() { return !engine::Clicks::Last().areOnOneWidget; }
// An ad takes nothing from him, so it also hears whoever has stayed on its button for a second.
inline bool IsForAnotherButtonThanAd() {
    return IsForAnotherButton() &&
           engine::Time::ExactUnscaledNow() < engine::Clicks::Last().reachedWidgetAt + 1;
}
// The same where only some of what was there matters, like the "Yes" that has just cost him something.
inline bool HasClickedOnSince(double time) { return engine::Clicks::Last().began < time; }

}  // namespace Orvale
