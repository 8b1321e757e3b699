#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// How rare a prize of an event is.
DESCRIBED_ENUM(Rarity, int, Common = 0, Uncommon = 1, Rare = 2, Legendary = 3, Mythical = 4)

}  // namespace Orvale
