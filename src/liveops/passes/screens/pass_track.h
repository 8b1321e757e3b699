#pragma once

#include <vector>

#include "engine/ui/widgets.h"
#include "liveops/passes/pass_reward.h"

namespace Orvale {

class IntroductoryScroll;
class RewardCell;

// The parts of a pass's screen that show the rewards: PassTrack has a row for each tier (PassRewardUI), and a
// row has an element for each reward of the tier.

// One reward: its tile, and the button that claims it. While the player presses the tile, a tooltip explains
// the prize.
class RewardPassElement : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(const PassReward& shown);
    void Refresh();  // shows whether the reward is claimed, locked or ready to be claimed
    bool CanClaim() const { return BtnClaim->Object().IsActiveSelf(); }

    engine::Ref<engine::Button> BtnClaim;

private:
    void OnFrame() override;
    void OnDisable() override { Explain(false); }
    void Explain(bool isPressed);  // shows or hides the tooltip
    void OnButtonClaimReward();
    void OnButtonDetail();  // the player taps the tile

    engine::Ref<RewardCell> tile;
    // Shows the text of the raid pass's first paid reward: new abilities for the player, but no prize.
    engine::Ref<engine::SceneObject> GroupDesc;
    engine::Ref<engine::SceneObject> GroupClaimed, GroupLock;
    engine::Ref<engine::Label> TxtDesc;
    engine::Ref<engine::Button> ToolTipTouchArea;
    PassReward reward{};
    bool isExplained = false;  // whether the tooltip shows
};

// A tier with its free and paid rewards. In the tower pass a tier is a floor. In the other passes, the player
// can buy his next tier for gold.
class PassRewardUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(EventID pass, int tier);
    void Refresh(float progress);  // from 0 to 1: how far the progress line runs through this row
    bool CanClaimOneOfRewards() const;

    std::vector<engine::Ref<RewardPassElement>> rewards;  // the free one first; see PassReward's tracks
    int Level = 0;                                        // the tier

private:
    void OnClickBuyNextTier();

    engine::Ref<engine::Label> txtLevel, txt_TextTier;
    engine::Ref<engine::Button> txt_TierPrice;          // sells the tier, and shows the price
    engine::Ref<engine::SceneObject> groupBuyNextTier;  // null in the tower pass
    engine::Ref<engine::SceneObject> go_Highlight;      // shows on the tier that the player has reached
    engine::Ref<engine::Image> progressBar;
    EventID eventID{};
    int season = 0;  // the season that ran when the row was filled
};

// All tiers of a pass from left to right. A line shows how far the player has come.
class PassTrack : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(EventID pass, const std::vector<int>& tiers);
    void Refresh(float progress);  // the length of the line: 2.5 reaches the middle of the third row
    // Scrolls to the first tier with a reward to claim. If there is none, to the last tier up to `current`.
    void ScrollToClaimableOrCurrentReward(int current);
    void OnClaim(const Prize& prize);  // called after the player has claimed this prize

    engine::ListOf<PassRewardUI> rewards;  // the rows
    engine::Ref<engine::ScrollView> scrollView;
    engine::Ref<IntroductoryScroll> scrollTutorial;  // scrolls once through all rows in the introduction

private:
    bool forceNoScroll = false;  // whether the next call of ScrollToClaimableOrCurrentReward does nothing
};

}  // namespace Orvale
