#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// What the player can win on the lucky spinner. The rewards for the time in which he didn't play use the same
// values.
DESCRIBED_ENUM(SpinnerRewardType, int, Cash1 = 0, Cash2 = 1, Cash3 = 2, CashJackpot = 3, Gold1 = 4, Gold2 = 5,
               Gold3 = 6, GoldJackpot = 7, CardCommon = 8, CardUncommon = 9, CardRare = 10,
               CardLegendary = 11, LootBox = 12, PremiumBox = 13, UltraBox = 14, WheelTicket = 15,
               EST_Coin = 16)

}  // namespace Orvale
