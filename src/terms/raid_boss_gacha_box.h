#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The boxes that the player gets for defeating a raid boss.
DESCRIBED_ENUM(RaidBossGachaBox, int, None = 0, Normal = 100, High = 101, Vip = 102)

}  // namespace Orvale
