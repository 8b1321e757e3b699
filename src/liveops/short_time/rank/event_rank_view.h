#pragma once

#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

class EventShortTimeMilestoneSummary;
class EventShortTimeRewardItem;
class LeaderboardPanel;

// The screen with the event's milestones and its leaderboard. After the event, the player claims his rewards
// here: at first the reward for his rank, then the rewards for the milestones, one after the other. He gets
// them in his normal game. If he ends the game before he has all rewards, he can claim the rest later.
class EventRankView : public View {
    DESCRIBED(View)
public:
    void PreRender() override;
    std::string GetBackWarning() const override;  // keeps the screen open while rewards are paid

private:
    void OnEnable() override;
    void OnClaimRewardsClick();
    enum class Tab { Milestones, Leaderboard };
    void OnTabMileStoneRewardsClick() { ShowTab(Tab::Milestones); }
    void OnTabLeaderboardClick() { ShowTab(Tab::Leaderboard); }
    void ShowTab(Tab tab);

    engine::Routine<> CollectRewards();  // pays the milestones
    engine::Routine<> End();             // closes the screen, and ends the event
    bool IsNextUnlocked() const;         // whether a reached milestone has not been paid yet

    engine::Ref<engine::SceneObject> InEvent;  // visible as long as the event runs
    engine::Ref<engine::Button> BtnClaim;
    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<engine::SceneObject> milestoneRewardGroup;
    engine::Ref<engine::Toggle> btnTabMilestoneRewards, btnTabLeaderBoard;
    engine::Ref<LeaderboardPanel> leaderboardGroup;
    engine::Ref<engine::Label> txtCaption;
    engine::Ref<EventShortTimeMilestoneSummary> summary;
    engine::ListOf<EventShortTimeRewardItem> listEventShortTimeRewardItem;
    bool claiming = false;  // whether rewards are being paid. The screen can't be left then
};

}  // namespace Orvale
