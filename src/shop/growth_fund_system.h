#pragma once

#include <set>
#include <vector>

#include "core/singleton.h"
#include "game/save/stored_value.h"
#include "ui/parts/notification_dot.h"

namespace Orvale {

// The growth fund. The player buys it once for real money. From then on he can claim gold for each milestone
// of ConfigGrowthFund: a milestone is a mission that he has to reach.
class GrowthFundSystem : public Singleton<GrowthFundSystem> {
public:
    static constexpr int missionUnlock = 14;  // the fund is on offer once this mission has been won
    // The next two values are saved for the normal game only (Space::Normal). The fund doesn't exist in the
    // Outbreak, an event that is a second game with values of its own.
    static constexpr StoredInt purchased_growthfund{{"purchased_growthfund", Space::Normal}};  // 1: bought
    // The ids of the milestones whose gold the player has claimed.
    static constexpr StoredJson<std::vector<int>> lst_claim_id_growthfund{
        {{"lst_claim_id_growthfund", Space::Normal}}};

    GrowthFundSystem();
    ~GrowthFundSystem();

    bool UnlockedGrowthFund() const;                // the player has won `missionUnlock`
    bool HasReachedThisMission(int mission) const;  // the player has won the mission, or can play it now
    bool HasClaimThisId(int id) const;              // the player has claimed the gold of this milestone
    // Whether the player has claimed the gold of every milestone that he has reached so far.
    bool HasClaimAllReward() const;
    bool OnClaimReward(int id);           // pays a milestone; false if it can't be claimed
    void OnPurchaseGrowthFundComplete();  // the player owns the fund from now on

    void CheckShowPopUp_GrowthFund();  // offers the fund in a popup on the map, only once for each player
    void ResetData();                  // for developers: as if the player had never bought or seen the fund

    std::set<int> forcedMissions;  // missions that a developer counts as reached in this run
};

// Shows a dot on a button while the fund has gold to claim.
class GrowthFundNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;

private:
    // A dot asks its notifier twice a second. Once the fund is unlocked, this value stays true for the rest
    // of the run, and the won missions needn't be searched again.
    static inline engine::PerRun<bool> isGrowthFundUnlocked;
};

}  // namespace Orvale
