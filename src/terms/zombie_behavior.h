#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// What an enemy does. The table ConfigZombieBehavior contains a script of several behaviours for some
// enemies.
DESCRIBED_ENUM(ZombieBehavior, int, None = 0, Stand = 1, Move = 2, Attack = 3, Teleport = 4)

// The event after which the enemy goes on to the next behaviour of his script. HPZombie means that his health
// has fallen to a number of per cent. ReachTarget and HPTarget have no effect.
DESCRIBED_ENUM(TriggerBehavior, int, Time = 1, Behit = 2, ReachTarget = 3, HPZombie = 4, HPTarget = 5,
               PlayerShot = 6)

}  // namespace Orvale
