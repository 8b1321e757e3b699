#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// How detailed the model of an enemy is.
DESCRIBED_ENUM(ModelLOD, int, Hi = 0, Med = 1, Lo = 2)
// How detailed the player wants enemies to be.
DESCRIBED_ENUM(ZombieQuality, int, None = 0, High = 1, Mid = 2, Low = 3)

}  // namespace Orvale
