#pragma once

#include "engine/input/input.h"

namespace Orvale {

// For whatever opens under the pointer: a double click must not answer what it has just asked.
inline void IgnoreSecondClick() { engine::Input::Block(0.4f); }

// For what spends at once: whoever clicks his way on at one place doesn't mean the price that has come there.
inline bool IsClickingOn() { return engine::Input::LastPresses().presses > 1; }

}  // namespace Orvale
