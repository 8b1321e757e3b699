#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

struct BattleConfig;

// A cell of Popup_TowerRewardInfoView, with the rewards of one floor ("area" in the code).
class TowerRewardElement : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetReward(int area);

    const BattleConfig* config = nullptr;  // null if the tables have no such floor

private:
    void OnToolTipTouch();

    engine::Ref<engine::Label> txtArea, txtCashValue, txtGoldValue, txtSkinName;
    engine::Ref<engine::SceneObject> panelCash, panelGold, panelSkin, imgTick;
    engine::Ref<engine::Image> imgSkin, imgBG;
    // The background of a passed floor, of the floor that the player plays next, and of a later floor.
    engine::Ref<engine::Picture> sprPreArea, sprCurArea, sprNextArea;
};

}  // namespace Orvale
