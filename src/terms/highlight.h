#pragma once

#include "engine/math/vector.h"

namespace Orvale {

// What the spotlight adds to the size of a control, and how far it moves from it.
struct Highlight {
    engine::Vec2 maskSize = {}, border = {};
    engine::Vec2 maskPosition = {}, handPosition = {};
};

}  // namespace Orvale
