#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The side from which an enemy's attack hits the player.
DESCRIBED_ENUM(ePlayerBehit, int, Bottom = 0, Left = 1, Right = 2, Top = 3, Center = 4)

}  // namespace Orvale
