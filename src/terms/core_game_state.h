#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// What the game is doing, as its screens need to know it. GameState has more detail.
DESCRIBED_ENUM(CoreGameState, int, Initialzing = 0, Loading = 1, WorldMap = 2, Combat = 3)

}  // namespace Orvale
