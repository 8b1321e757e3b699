#pragma once

#include <string>
#include <vector>

#include "core/product_name.h"
#include "engine/services/store.h"
#include "shop/purchase_rewards.h"

namespace Orvale {

// The weekly subscription: more cash from main missions, and each day gold and a ticket. The first reward
// brings a skin of its own. The store says how long it runs; days are the device's, as for the daily gift.
class VIPSubscriptionController {
public:
    static constexpr const char* SKU = PRODUCT("subs.7d");
    static constexpr float PriceDisplay = 6.49f;    // in dollars
    static constexpr int CashIncreasePercent = 20;  // on what main missions pay
    static constexpr const char* GunSkinReward = "AK47_21";
    static constexpr int RewardDailyGold = 50, RewardDailyRaidbossTicket = 1;

    static bool IsUnlock();                               // it is offered
    static bool IsActive();                               // never while the server's time is not known
    static double GetRemainingSubscriptionTimeSeconds();  // -1 without one
    static bool TrialOffer();                             // his first week would be free

    static void CheckShowPopupVIPSubscription();  // once, after the fifth mission
    // The day's reward, in a box whose OK button grants it. False when he has had it.
    static bool GrantDailyReward();

    // ---- For purchases
    static void SyncWithOrders(const std::vector<engine::StoreOrder>& orders);
    static void SyncSubscriptionExpireTime(double remainingTotalSeconds);
    static PurchaseRewards OnSubscribed();
};

}  // namespace Orvale
