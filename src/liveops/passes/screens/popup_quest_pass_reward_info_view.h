#pragma once

#include "engine/ui/widgets.h"
#include "ui/screen_wrapper.h"

namespace Orvale {

class RewardBox;
struct ConfigRaidPassRecord;

// ScreenWrapper needs a type for the controller. This popup has no logic there.
class Popup_QuestPassRewardInfoController : public PimLibs::UI::Controller {};

// Shows a player without the quest pass what he would get with it: the paid rewards up to a tier, and those
// of the whole season. The caller passes the tier to ShowView.
class Popup_QuestPassRewardInfoView
    : public ScreenWrapper<Popup_QuestPassRewardInfoView, Popup_QuestPassRewardInfoController,
                           ViewLayerType::Topmost> {
    DESCRIBED(BaseView)
public:
    void StartView() override;

private:
    void OnButtonHidePopup();
    void OnClickGetPremiumPass();

    engine::Ref<engine::Label> txtTittle;
    // The first list has the rewards up to the tier, the second one those of the whole season.
    engine::ListOf<RewardBox> curRewards, totalRewards;
};

}  // namespace Orvale
