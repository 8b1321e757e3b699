#pragma once

#include <string>
#include <vector>

#include "core/product_name.h"
#include "engine/services/store.h"
#include "shop/purchase_rewards.h"

namespace Orvale {

// The weekly subscription (VIP). Main missions pay more cash, and each day the player gets gold and a ticket
// for the raid boss. The first of these daily rewards also contains a gun skin. The store says when the
// subscription ends. The daily rewards go by the date of the device, like the daily gift.
class VIPSubscriptionController {
public:
    static constexpr const char* SKU = PRODUCT("subs.7d");
    static constexpr float PriceDisplay = 6.49f;             // dollars; shown while the store has no price
    static constexpr int CashIncreasePercent = 20;           // added to the cash that main missions pay
    static constexpr const char* GunSkinReward = "AK47_21";  // skin 21 of the gun AK47
    static constexpr int RewardDailyGold = 50, RewardDailyRaidbossTicket = 1;

    static bool IsUnlock();  // whether the player has won enough missions to subscribe
    static bool IsActive();  // whether the subscription runs; false while the server's time is not known
    // -1 if no subscription runs, or if the server's time is not known.
    static double GetRemainingSubscriptionTimeSeconds();
    static bool TrialOffer();  // whether the first week would cost this player nothing

    // Gives a subscriber today's reward, if he lacks it. Also suggests the popup that sells the subscription,
    // as long as mission 5 is the last one that he has won.
    static void CheckShowPopupVIPSubscription();
    // Opens a box with today's reward. The player gets the reward when he presses OK. Returns false if the
    // box was already opened today.
    static bool GrantDailyReward();

    // ---- For purchases
    // Takes the subscription's end from the store's orders.
    static void SyncWithOrders(const std::vector<engine::StoreOrder>& orders);
    // Sets the subscription's end to this many seconds from now.
    static void SyncSubscriptionExpireTime(double remainingTotalSeconds);
    static PurchaseRewards OnSubscribed();  // begins the subscription, and gives today's reward
};

}  // namespace Orvale
