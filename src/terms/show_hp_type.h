#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// What a health bar shows: the health of an enemy (Total), or that of his gear.
DESCRIBED_ENUM(ShowHPType, int, Total = 0, Hat = 1, Shield = 2, Victim = 3, Toxic = 4, EnergyShield = 5)

}  // namespace Orvale
