#pragma once

#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

class EventShortTimeMilestoneSummary;
class EventShortTimeRewardItem;
class LeaderboardPanel;

// The event's milestones and its leaderboard. After the event it pays them into the normal game, one after
// the other; whoever leaves meanwhile goes on where he was.
class EventRankView : public View {
    DESCRIBED(View)
public:
    void PreRender() override;
    std::string GetBackWarning() const override;

private:
    void OnEnable() override;
    void OnClaimRewardsClick();
    void OnTabMileStoneRewardsClick() { ShowTab(false); }
    void OnTabLeaderboardClick() { ShowTab(true); }
    void ShowTab(bool leaderboard);

    engine::Routine<> CollectRewards();
    engine::Routine<> End();
    bool IsNextUnlocked() const;

    engine::Ref<engine::SceneObject> InEvent;  // while the event goes on
    engine::Ref<engine::Button> BtnClaim;
    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<engine::SceneObject> milestoneRewardGroup;
    engine::Ref<engine::Toggle> btnTabMilestoneRewards, btnTabLeaderBoard;
    engine::Ref<LeaderboardPanel> leaderboardGroup;
    engine::Ref<engine::Label> txtCaption;
    engine::Ref<EventShortTimeMilestoneSummary> summary;
    engine::ListOf<EventShortTimeRewardItem> listEventShortTimeRewardItem;
    bool claiming = false;
};

}  // namespace Orvale
