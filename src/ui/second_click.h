#pragma once

#include "engine/input/input.h"

namespace Orvale {

// For whatever opens under the pointer: a double click must not answer what it has just asked.
inline void IgnoreSecondClick() { engine::Input::Block(0.4f); }

}  // namespace Orvale
