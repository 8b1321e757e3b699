#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// What a script lets an enemy do.
DESCRIBED_ENUM(ZombieBehavior, int, None = 0, Stand = 1, Move = 2, Attack = 3, Teleport = 4)

// What takes it to the next behaviour of its script.
DESCRIBED_ENUM(TriggerBehavior, int, Time = 1, Behit = 2, ReachTarget = 3, HPZombie = 4, HPTarget = 5,
               PlayerShot = 6)

}  // namespace Orvale
