#pragma once

#include <vector>

#include "core/singleton.h"
#include "terms/event_id.h"

namespace Orvale {

// Advertises on the map the passes that the player hasn't bought: each after so many battles of the kind that
// fills it (PacingMission in ConfigBattlePassIntro), but only once a day to who has all its tiers.
class BattlePassBannerManager : public Singleton<BattlePassBannerManager> {
public:
    BattlePassBannerManager();
    ~BattlePassBannerManager();

    void CountMission(EventID pass);               // a battle of its kind has ended
    void CheckShowBanner();                        // when the map comes
    static int GetPhaseBannerTowerPass(int turn);  // which passes of the tower to advertise; -1 for none

private:
    int CountOf(EventID pass) const;
    std::vector<int> ShownMilestones(EventID pass) const;
    bool IsDue(EventID pass) const;
    void PushMilestone(EventID pass);
    void ShowBannerSeasonPass(EventID pass);
    void ShowBannerTowerPass();

    int CountMainBattle = 0;                    // in this run
    std::vector<int> showedMilestoneQuestPass;  // likewise
    int towerPassSelector = 1;
};

}  // namespace Orvale
