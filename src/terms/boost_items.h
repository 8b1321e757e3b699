#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The boosts that players could choose before a battle in earlier versions. Today's boosters are in
// booster_type.h.
DESCRIBED_ENUM(BoostItems, int, None = -1, NoLimitBullet = 0, NeverReload = 1, IncreaseDamage50 = 2,
               IncreaseFireSpeed30 = 3, DoubleGold = 4, GunToken = 5, DoubleFatalRate = 6, NeverRepair = 7,
               DoubleXP = 8, ExpCapsule = 9, Count = 10)

}  // namespace Orvale
