#pragma once

#include <cstdint>
#include <string_view>

#include "terms/price_type.h"

namespace Orvale {

// A promotion for players who run short of cash or gold: the next pack of this currency contains a bonus from
// the table ConfigCashGoldPromotion. Cash (PriceTypeGame) and gold (PriceTypePay) each have a promotion of
// their own.
//
// - It begins when the player can't pay for something. This happens at most once a day, and only after the
//   bonus of his first purchase (BasicPacksFirstPurchaseManager) is used up.
// - It ends with the purchase of a pack, or at midnight by the server's clock.
class BasicPacksPromotionSystem {
public:
    // Begins the promotion if it may begin now. Call this when the player lacks `currency`.
    static void CheckActivePack(PriceType currency);
    static bool IsActive(PriceType currency);
    static int BonusOn(PriceType currency, std::string_view sku);  // what a pack would add now, or 0
    // Ticks until the promotion ends; -1 for a currency that is neither cash nor gold. Ask IsActive first: if
    // a purchase has ended the promotion, this still gives the time until midnight.
    static std::int64_t RemainingTime(PriceType currency);
    // Gives the player the bonus for a pack that he has just bought, and returns its amount, or 0.
    static int OnBuyCashGoldPack(PriceType currency, std::string_view sku);

    // ---- For developers. Both functions change the promotions of cash and of gold.
    static void SetCheatRemainingTime(std::int64_t ticks);  // the time left, at most until midnight
    static void ResetNewDay();  // ends the promotions, and lets them begin once more today
};

}  // namespace Orvale
