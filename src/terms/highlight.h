#pragma once

#include "engine/math/vector.h"

namespace Orvale {

// Adjusts the spotlight with which a tutorial shows a control. Without any values, the spotlight has the size
// and the position of the control.
struct Highlight {
    engine::Vec2 maskSize = {}, border = {};            // added to the size of the control
    engine::Vec2 maskPosition = {}, handPosition = {};  // added to the position of the control
};

}  // namespace Orvale
