#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The sections of the shop screen.
DESCRIBED_ENUM(ShopBankCategoryType, int, NONE = 0, OFFER = 1, BOX = 2, CASH = 3, GOLD = 4, OTHER = 5,
               EXCHANGE = 6, GROWTH = 7, VIP = 8)

}  // namespace Orvale
