#pragma once

#include <set>

#include "core/singleton.h"
#include "ui/parts/notification_dot.h"

namespace Orvale {

// The fund that, once bought, pays gold at certain missions. It is not sold yet, so nothing is stored.
class GrowthFundSystem : public Singleton<GrowthFundSystem> {
public:
    GrowthFundSystem();
    ~GrowthFundSystem();

    bool UnlockedGrowthFund() const;
    bool HasClaimAllReward() const;  // of the missions that he has reached
    void CheckShowPopUp_GrowthFund() {}

    int missionUnlock = 0;
    bool purchased_growthfund = false;
    std::set<int> claimedIds;
};

// The fund has gold to claim.
class GrowthFundNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;

private:
    static inline engine::PerRun<bool> isGrowthFundUnlocked;  // once so, it is not asked again
};

}  // namespace Orvale
