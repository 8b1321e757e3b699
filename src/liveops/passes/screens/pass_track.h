#pragma once

#include <vector>

#include "engine/ui/widgets.h"
#include "liveops/passes/pass_reward.h"

namespace Orvale {

class IntroductoryScroll;
class RewardCell;

// One reward on a track: its tile, and the button that claims it. A press explains skins and boxes.
class RewardPassElement : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(const PassReward& shown);
    void Refresh();
    bool CanClaim() const { return BtnClaim->Object().IsActiveSelf(); }

    engine::Ref<engine::Button> BtnClaim;

private:
    void OnFrame() override;
    void OnDisable() override { Explain(false); }
    void Explain(bool isPressed);
    void OnButtonClaimReward();
    void OnButtonDetail();

    engine::Ref<RewardCell> tile;
    engine::Ref<engine::SceneObject> GroupDesc, GroupClaimed, GroupLock;  // of abilities, which have no tile
    engine::Ref<engine::Label> TxtDesc;
    engine::Ref<engine::Button> ToolTipTouchArea;
    PassReward reward{};
    bool isExplained = false;
};

// A tier, of the tower a floor, with its reward on each track. The one that comes next can be bought.
class PassRewardUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(EventID pass, int tier);
    void Refresh(float progress);  // of the line through it
    bool CanClaimOneOfRewards() const;

    std::vector<engine::Ref<RewardPassElement>> rewards;  // by track
    int Level = 0;

private:
    void OnClickBuyNextTier();

    engine::Ref<engine::Label> txtLevel, txt_TextTier;
    engine::Ref<engine::Button> txt_TierPrice;
    engine::Ref<engine::SceneObject> groupBuyNextTier;  // absent in the tower's track
    engine::Ref<engine::SceneObject> go_Highlight;
    engine::Ref<engine::Image> progressBar;
    EventID eventID{};
    int season = 0;
};

// All tiers from left to right, with a line up to where the player is. It comes to rest at what he can claim.
class PassTrack : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(EventID pass, const std::vector<int>& tiers);
    void Refresh(float progress);  // in rows
    void ScrollToClaimableOrCurrentReward(int current);
    void OnClaim(const Prize& prize);

    engine::ListOf<PassRewardUI> rewards;
    engine::Ref<engine::ScrollView> scrollView;
    engine::Ref<IntroductoryScroll> scrollTutorial;

private:
    bool forceNoScroll = false;  // what he has claimed is shown over the track
};

}  // namespace Orvale
