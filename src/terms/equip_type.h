#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The places where a classic enemy (`src/zombies/classic`) wears gear.
DESCRIBED_ENUM(EquipType, int, Hat = 0, Shield = 1, Pumpkin = 2, EnergyShield = 3)

}  // namespace Orvale
