#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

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

}  // namespace Orvale
