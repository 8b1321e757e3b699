#pragma once

#include <cstdint>
#include <string_view>

#include "terms/price_type.h"

namespace Orvale {

// The day's better price for cash and for gold. Once the bonus of the first purchase is gone, running short
// of one of them brings it on, once a day and until the day's end; the next pack pays the bonus of
// ConfigCashGoldPromotion and ends it. Days are the server's.
class BasicPacksPromotionSystem {
public:
    static void CheckActivePack(PriceType currency);  // the player is short of it
    static bool IsActive(PriceType currency);
    static int BonusOn(PriceType currency, std::string_view sku);  // that a pack would bring now
    static std::int64_t RemainingTime(PriceType currency);         // ticks; -1 for what has no such packs
    static int OnBuyCashGoldPack(PriceType currency, std::string_view sku);  // pays the bonus, and gives it

    static void SetCheatRemainingTime(std::int64_t ticks);  // of both
    static void ResetNewDay();
};

}  // namespace Orvale
