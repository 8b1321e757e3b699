#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The kinds of special ammunition. All is none of them: some skills use it for an effect that can be of any
// kind.
DESCRIBED_ENUM(SpecialBulletType, int, None = 0, Incendiary = 1, Cryo = 2, Corrosive = 3, Electric = 4,
               Doom = 5, All = 6)

// What special ammunition does to an enemy for some time. Each kind of ammunition has three effects, from the
// weakest to the strongest: Burned, Ignited and Scorched for Incendiary, and so on.
DESCRIBED_ENUM(DebuffType, int, None = 0, Burned = 1, Ignited = 2, Scorched = 3, Chilled = 4, Frozen = 5,
               Frostbitten = 6, Corroded = 7, Caustic = 8, Melted = 9, Paralyzed = 10, Shocked = 11,
               Conducted = 12, Doom1 = 13, Doom2 = 14, Doom3 = 15)

}  // namespace Orvale
