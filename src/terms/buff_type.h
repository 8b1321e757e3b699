#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// What a shout does to the enemies that hear it.
DESCRIBED_ENUM(BuffType, int, None = 0, Atk = 1, Speed = 2)

}  // namespace Orvale
