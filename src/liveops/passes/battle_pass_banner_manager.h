#pragma once

#include <vector>

#include "core/singleton.h"
#include "terms/event_id.h"

namespace Orvale {

// Advertises the three passes on the map with banners, as long as the player hasn't bought them. A banner is
// due after every seven battles that count for its pass: missions for the quest pass, raids for the raid
// pass, floors of the tower for the tower pass. ConfigBattlePassIntro has these numbers. A player who has
// reached the last tier of the quest pass or the raid pass sees its banner only once a day.
//
// A pass gives everybody some rewards for playing, and more of them to players who have bought it.
class BattlePassBannerManager : public Singleton<BattlePassBannerManager> {
public:
    BattlePassBannerManager();
    ~BattlePassBannerManager();

    void CountMission(EventID pass);  // counts a battle for this pass, won or lost
    void CheckShowBanner();           // suggests all banners that are due; called when the map opens

    // The phase of the tower whose passes are advertised: 1 for floors 1 to 50, 2 for the floors above, or
    // kNoPhase if the player has bought everything that is for sale. `turn` is the banner's number, from 1.
    static int GetPhaseBannerTowerPass(int turn);
    static constexpr int kNoPhase = -1;

private:
    int CountOf(EventID pass) const;                       // the battles that CountMission has counted
    std::vector<int> ShownMilestones(EventID pass) const;  // the numbers of battles with a banner
    bool IsDue(EventID pass) const;
    void PushMilestone(EventID pass);  // notes that the banner is shown for the present number of battles
    void ShowBannerSeasonPass(EventID pass);  // for the quest pass and the raid pass, which have seasons
    void ShowBannerTowerPass();

    // For the quest pass: the missions since the game was started, and after how many the banner was shown.
    int CountMainBattle = 0;
    std::vector<int> showedMilestoneQuestPass;
    int towerPassSelector = 1;  // the next `turn` for GetPhaseBannerTowerPass; odd turns show phase 2
};

}  // namespace Orvale
