#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The material of a surface. It decides what players see and hear when a bullet hits the surface.
DESCRIBED_ENUM(EffectType, int, None = 0, Wall = 1, Ground = 2, Iron = 3, Wood = 4, Water = 5, Leaf = 6,
               Sand = 7)

}  // namespace Orvale
