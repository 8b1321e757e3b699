#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// `Count` is the number of the values before it.
DESCRIBED_ENUM(CardRarity, int, Common = 0, Uncommon = 1, Rare = 2, Legendary = 3, Undefined = 4, Count = 5)

DESCRIBED_ENUM(CardType, int, Buff = 0, Power = 1, Mastery = 2)

}  // namespace Orvale
