#pragma once

#include <string>

#include "engine/ui/widgets.h"
#include "meta/tower/tower_reward_element.h"
#include "ui/screen_wrapper.h"

namespace Orvale {

// ScreenWrapper needs this class, which has nothing to do.
class Popup_TowerRewardInfoController : public PimLibs::UI::Controller {};

// The popup with the rewards of thirty floors of the Dark Tower. For example, if floor 25 is the current
// floor, the list has the floors 15 to 44, and scrolls to floor 26 when the popup opens.
class Popup_TowerRewardInfoView
    : public ScreenWrapper<Popup_TowerRewardInfoView, Popup_TowerRewardInfoController,
                           ViewLayerType::Topmost> {
    DESCRIBED(BaseView)
public:
    void InitUI() override;
    void UpdateView() override;
    // Shows the effects of the skin beside `target`. Does nothing if the reward is a gun. `area`, the floor,
    // is ignored.
    void ShowToolTipForReward(int area, const std::string& skin, engine::SceneObject& target);

private:
    void InitListExtremeReward();   // "Extreme" means the Dark Tower
    void SetupAutoScroll();         // scrolls to the floor after the current one
    void OnArrowClick(int floors);  // scrolls by so many floors; below 0 to earlier ones
    void OnBtnCloseClick();

    engine::ListOf<TowerRewardElement> rewards;
    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<engine::Image> imgLeftArrow, imgRightArrow;
    engine::Tween glide;  // the scrolling after a click on an arrow
    float glideGoal = 0;  // the value of ScrollView::Scroll at which `glide` ends
};

}  // namespace Orvale
