#pragma once

#include <string_view>

#include "terms/price_type.h"

namespace Orvale {

// The bonus of the first purchase: the first pack of cash that a player ever buys in the shop contains extra
// cash, and his first pack of gold contains extra gold. PriceTypeGame stands for cash, and PriceTypePay for
// gold.
struct BasicPacksFirstPurchaseManager {
    static bool IsActive(PriceType currency);  // whether the player can still get the bonus
    // The bonus that the player would get with a pack that contains `value` cash or gold. 0 without a bonus.
    static int BonusOn(PriceType currency, std::string_view sku, int value);
    // Gives the player the bonus, and returns its amount. Call this after a purchase has been counted in
    // `boughtSKUIDs`. Without a bonus this does nothing and returns 0.
    static int OnBuyCashGoldPack(PriceType currency, std::string_view sku, int value);
};

}  // namespace Orvale
