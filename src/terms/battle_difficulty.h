#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The mood of a battle, which players read in texts such as "Tonight: Restless". It decides how early the
// next wave can start. Despite the name, it does not tell how hard the battle is: that depends on the
// battle's power.
DESCRIBED_ENUM(BattleDifficulty, int, Easy = 1, Normal = 2, Hard = 3, Hell = 4, RIP = 5, Bonus = 6, Boss = 7)

}  // namespace Orvale
