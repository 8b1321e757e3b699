#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The parts of an enemy's health bar.
DESCRIBED_ENUM(ShowHPType, int, Total = 0, Hat = 1, Shield = 2, Victim = 3, Toxic = 4, EnergyShield = 5)

}  // namespace Orvale
