#pragma once

#include "engine/core/time.h"
#include "engine/input/clicks.h"
#include "engine/input/input.h"

namespace Orvale {

// For whatever opens under the pointer: a double click must not answer what it has just asked.
inline void IgnoreSecondClick() { engine::Input::Block(0.4f); }

// Whether quick clicks at one place have begun on another button, which has gone since. A button that costs
// something, begins an ad or leads away ignores such a click: it was meant for the one before.
inline bool IsForAnotherButton() { return !engine::Clicks::Last().areOnOneWidget; }
// The same for a button that begins an ad, which takes nothing from the player: only in its first second.
inline bool IsForAnotherButtonThanAd() {
    return IsForAnotherButton() &&
           engine::Time::ExactUnscaledNow() < engine::Clicks::Last().reachedWidgetAt + 1;
}
// Whether the quick clicks at one place had begun before `time`, when a "Yes" there has just cost something.
inline bool HasBeenClickingSince(double time) { return engine::Clicks::Last().began < time; }

}  // namespace Orvale
