#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

DESCRIBED_ENUM(BattleDifficulty, int, Easy = 1, Normal = 2, Hard = 3, Hell = 4, RIP = 5, Bonus = 6, Boss = 7)

}  // namespace Orvale
