#pragma once

#include <set>
#include <vector>

#include "core/singleton.h"
#include "game/save/stored_value.h"
#include "ui/parts/notification_dot.h"

namespace Orvale {

// The fund: bought once, it pays gold for each milestone of ConfigGrowthFund that the player's missions
// reach.
class GrowthFundSystem : public Singleton<GrowthFundSystem> {
public:
    static constexpr int missionUnlock = 14;
    static constexpr StoredInt purchased_growthfund{{"purchased_growthfund", Space::Normal}};
    static constexpr StoredJson<std::vector<int>> lst_claim_id_growthfund{
        {{"lst_claim_id_growthfund", Space::Normal}}};

    GrowthFundSystem();
    ~GrowthFundSystem();

    bool UnlockedGrowthFund() const;
    bool HasReachedThisMission(int mission) const;  // he can play it, or has won it
    bool HasClaimThisId(int id) const;
    bool HasClaimAllReward() const;  // of the milestones that he has reached
    bool OnClaimReward(int id);      // false when there is nothing to claim
    void OnPurchaseGrowthFundComplete();

    void CheckShowPopUp_GrowthFund();  // once
    void ResetData();                  // for developers

    std::set<int> forcedMissions;  // a developer's: they count as reached in this run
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
