#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

DESCRIBED_ENUM(SpecialBulletType, int, None = 0, Incendiary = 1, Cryo = 2, Corrosive = 3, Electric = 4,
               Doom = 5, All = 6)

// What such bullets do to an enemy for a while: three grades for each type, the last the strongest.
DESCRIBED_ENUM(DebuffType, int, None = 0, Burned = 1, Ignited = 2, Scorched = 3, Chilled = 4, Frozen = 5,
               Frostbitten = 6, Corroded = 7, Caustic = 8, Melted = 9, Paralyzed = 10, Shocked = 11,
               Conducted = 12, Doom1 = 13, Doom2 = 14, Doom3 = 15)

}  // namespace Orvale
