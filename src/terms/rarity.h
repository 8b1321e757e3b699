#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// Of the prizes of events.
DESCRIBED_ENUM(Rarity, int, Common = 0, Uncommon = 1, Rare = 2, Legendary = 3, Mythical = 4)

}  // namespace Orvale
