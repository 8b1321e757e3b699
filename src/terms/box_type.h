#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The kinds of boxes with cards. Two values are no boxes: CARD_TYPE is a reward of cards that all have the
// same rarity, and IAP marks cards without a box in reports.
DESCRIBED_ENUM(BoxType, int, NONE = 0, LOOT = 1, UPPER = 2, RARE = 3, SUPER_RARE = 4, PREMIUM = 5, MEGA = 6,
               ULTRA = 7, LEGENDARY = 8, RAID_BOX_BASIC = 9, CARD_TYPE = 10, EVENT_BOX_BASIC = 11, IAP = 12,
               EVENT_COMMON = 13, EVENT_RARE = 14, EVENT_ULTRA = 15)

}  // namespace Orvale
