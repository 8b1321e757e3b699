#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// What an enemy's shout increases for the enemies around him.
DESCRIBED_ENUM(BuffType, int, None = 0, Atk = 1, Speed = 2)

}  // namespace Orvale
