#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// How rare a card is. `Count` is the number of the values before it.
DESCRIBED_ENUM(CardRarity, int, Common = 0, Uncommon = 1, Rare = 2, Legendary = 3, Undefined = 4, Count = 5)

// Buff cards always increase a value. Power cards do something at certain moments, see CardActiveTime.
// Mastery cards increase the damage of a group of guns, see gun_mastery.h.
DESCRIBED_ENUM(CardType, int, Buff = 0, Power = 1, Mastery = 2)

}  // namespace Orvale
