#pragma once

#include "engine/input/clicks.h"
#include "engine/input/input.h"

namespace Orvale {

// For whatever opens under the pointer: a double click must not answer what it has just asked.
inline void IgnoreSecondClick() { engine::Input::Block(0.4f); }

// Whoever clicks his way on at one place doesn't mean what has come there meanwhile. It hears him after a
// second's rest, and elsewhere at once.
inline bool IsClickingOn() { return engine::Clicks::Last().count > 1; }
inline bool HasClickedOnSince(double time) { return engine::Clicks::Last().began < time; }

}  // namespace Orvale
