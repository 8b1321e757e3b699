#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// What a classic enemy (`src/zombies/classic`) wears or carries. Newer enemies use EquipmentTypeNew.
DESCRIBED_ENUM(EquipmentType, int, None = 0, NormalHat = 1, MetalHat = 2, MetalShield = 3, WoodenShield = 4,
               ImmortalHat = 5, ImmortalShied = 6, HandWeapon = 8, EventHalloweenPumpkin = 9, EventHat1 = 10,
               EventHat2 = 11, EventHandEquip1 = 12, EventHandEquip2 = 13, EventNoelHat = 14,
               EnergyShield = 15, Parasite = 16)

}  // namespace Orvale
