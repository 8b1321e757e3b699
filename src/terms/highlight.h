#pragma once

#include "engine/math/vector.h"

namespace Orvale {

// Adjusts the spotlight with which a tutorial shows a control: a hole in the dark, with a frame around it and
// a hand beside it. Without any values, the spotlight has the size and the position of the control.
struct Highlight {
    // `border` is added to the size of the frame. `maskSize` only changes an invisible box.
    engine::Vec2 maskSize = {}, border = {};
    // Added to the position of the whole spotlight, and to that of the hand.
    engine::Vec2 maskPosition = {}, handPosition = {};
};

}  // namespace Orvale
