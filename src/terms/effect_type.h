#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// What a surface is made of, for the look and the sound of a bullet that strikes it.
DESCRIBED_ENUM(EffectType, int, None = 0, Wall = 1, Ground = 2, Iron = 3, Wood = 4, Water = 5, Leaf = 6,
               Sand = 7)

}  // namespace Orvale
