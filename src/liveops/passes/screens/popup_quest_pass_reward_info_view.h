#pragma once

#include "engine/ui/widgets.h"
#include "ui/screen_wrapper.h"

namespace Orvale {

class RewardBox;
struct ConfigRaidPassRecord;

class Popup_QuestPassRewardInfoController : public PimLibs::UI::Controller {};

// What the quest pass would bring: all up to the tier that the popup is opened with, and all of the season.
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
    engine::ListOf<RewardBox> curRewards, totalRewards;
};

}  // namespace Orvale
