#pragma once

namespace Orvale {

// The subscription. It can't be bought yet.
class VIPSubscriptionController {
public:
    static void CheckShowPopupVIPSubscription() {}  // it is not sold yet
    static constexpr int CashIncreasePercent = 50;  // on what main missions pay

    static bool IsUnlock();  // it is offered
    static void GrantDailyReward() {}
    static bool IsActive() { return false; }
};

}  // namespace Orvale
