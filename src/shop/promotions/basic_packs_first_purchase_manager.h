#pragma once

#include <string_view>

#include "terms/price_type.h"

namespace Orvale {

// The first pack of cash that a player ever buys in the bank pays more, and so does his first pack of gold.
struct BasicPacksFirstPurchaseManager {
    static bool IsActive(PriceType currency);
    static int BonusOn(PriceType currency, std::string_view sku, int value);  // that a pack would bring now
    // Pays the bonus on a pack that has been booked and paid, and gives it; 0 when there is none.
    static int OnBuyCashGoldPack(PriceType currency, std::string_view sku, int value);
};

}  // namespace Orvale
