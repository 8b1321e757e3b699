#pragma once

#include <string>

#include "engine/ui/widgets.h"
#include "ui/screen_wrapper.h"

namespace Orvale {

class GunSkinToolTip;
struct BattleConfig;

// What one floor pays.
class TowerRewardElement : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetReward(int area);

    const BattleConfig* config = nullptr;  // none for a floor that the tables lack

private:
    void OnToolTipTouch();

    engine::Ref<engine::Label> txtArea, txtCashValue, txtGoldValue, txtSkinName;
    engine::Ref<engine::SceneObject> panelCash, panelGold, panelSkin, imgTick;
    engine::Ref<engine::Image> imgSkin, imgBG;
    engine::Ref<engine::Picture> sprPreArea, sprCurArea, sprNextArea;
};

class Popup_TowerRewardInfoController : public PimLibs::UI::Controller {};

// The rewards of thirty floors around the current one. The list scrolls itself to the next floor.
class Popup_TowerRewardInfoView
    : public ScreenWrapper<Popup_TowerRewardInfoView, Popup_TowerRewardInfoController,
                           ViewLayerType::Topmost> {
    DESCRIBED(BaseView)
public:
    void InitUI() override;
    void UpdateView() override;
    void ShowToolTipForReward(const std::string& skin);  // nothing for what is no skin

private:
    void InitListExtremeReward();
    void SetupAutoScroll();
    void OnBtnCloseClick();
    void HideToolTip();

    engine::ListOf<TowerRewardElement> rewards;
    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<engine::Image> imgLeftArrow, imgRightArrow;
    engine::Ref<engine::SceneObject> toolTipCover;
    engine::Ref<GunSkinToolTip> toolTip;
};

}  // namespace Orvale
