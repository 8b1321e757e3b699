#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// What a booster from the supplies increases in a battle.
DESCRIBED_ENUM(BoosterType, int, None = 0, Damage = 1, Ammo = 2, Cash = 3)

}  // namespace Orvale
