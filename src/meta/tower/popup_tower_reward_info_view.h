#pragma once

#include <string>

#include "engine/ui/widgets.h"
#include "meta/tower/tower_reward_element.h"
#include "ui/screen_wrapper.h"

namespace Orvale {

class Popup_TowerRewardInfoController : public PimLibs::UI::Controller {};

// The rewards of thirty floors around the current one. The list scrolls itself to the next floor.
class Popup_TowerRewardInfoView
    : public ScreenWrapper<Popup_TowerRewardInfoView, Popup_TowerRewardInfoController,
                           ViewLayerType::Topmost> {
    DESCRIBED(BaseView)
public:
    void InitUI() override;
    void UpdateView() override;
    // Nothing for what is no skin.
    void ShowToolTipForReward(int area, const std::string& skin, engine::SceneObject& target);

private:
    void InitListExtremeReward();
    void SetupAutoScroll();
    void OnArrowClick(int floors);
    void OnBtnCloseClick();

    engine::ListOf<TowerRewardElement> rewards;
    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<engine::Image> imgLeftArrow, imgRightArrow;
    engine::Tween turning;
    float turningTo = 0;
};

}  // namespace Orvale
