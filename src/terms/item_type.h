#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The kinds of things in rewards, prices and shop offers. EST stands for the Outbreak, and ELO for the other
// live events.
DESCRIBED_ENUM(ItemType, int, NONE = 0, WEAPON = 1, WEAPON_SKIN = 2, GOLD = 3, CASH = 4, PROMO_ITEM = 5,
               REMOVE_ADS = 6, PIGGYBANK_ITEM = 7, CARD = 8, WHEEL_TICKET = 9, GACHABOX = 10,
               REFILL_ENERGY = 11, EST_COIN = 12, EST_TOKEN_BOOSTER = 13, HIJACK_TICKET = 14,
               RAIDBOSS_TICKET = 15, LUCKY_SPINNER_TICKET = 16, ELO_CRYSTAL = 17)

}  // namespace Orvale
