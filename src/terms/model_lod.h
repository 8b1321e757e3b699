#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// How detailed an enemy's model is, and what the player asked for.
DESCRIBED_ENUM(ModelLOD, int, Hi = 0, Med = 1, Lo = 2)
DESCRIBED_ENUM(ZombieQuality, int, None = 0, High = 1, Mid = 2, Low = 3)

}  // namespace Orvale
