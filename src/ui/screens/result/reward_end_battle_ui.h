#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// The strip on the result screen that shows what a battle has paid, and the offers to make it more. The
// amounts have been credited by then.
class RewardEndBattleUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Sprite = engine::Ref<engine::Picture>;

    // A gift is a gun's picture name, or that with "_" and the number of a skin; or empty.
    static void UnlockGift(const std::string& gift);

    static void LandCash(engine::CanvasParticles& coins);  // its sum is complete
    // `cash` comes with all bonuses.
    void ShowRewardCash(int cash, int cashBooster, int cashPerk, int cashVIP, bool showZero);
    void ShowReward(int cash, int cashBooster, int cashPerk, int cashVIP, int gold, const std::string& gift);
    void ShowBoxReward(int count, const Sprite& sprite);
    void ShowTokenReward(int count, bool isHiddenObjectDestroyed, const Sprite& sprite);
    void Hide() { Object().SetActive(false); }

    void ShowDoubleReward(float multiplier);
    void HideDoubleReward();
    void PlayAnimDoubleCash(int cashFrom, int cashDouble);
    void ShowVIPSubscription();
    void HideVIPSubscription() { btnVIPSubscription->SetActive(false); }

    int CashRewardBase = 0, CashRewardBonus = 0;

private:
    using ObjectRef = engine::Ref<engine::SceneObject>;

    void OnEnable() override;
    void ShowGift(const std::string& gift, float delay);

    ObjectRef panelCash, panelCashBonusByPerk, panelCashBonusByBooster, panelCashBonusByVIP;
    ObjectRef panelGold, panelSkin, panelToken, panelBox, doubleReward, rootPanel, whyNothing;
    engine::Ref<engine::Label> txtCash, txtCashByPerk, txtCashBonusByBooster, txtCashBonusByVIP;
    engine::Ref<engine::Label> txtGold, txtSkinName, txtToken, txtBox, txtCashDouble;
    engine::Ref<engine::Image> imgToken, imgSkin, imgBox;
    engine::Ref<engine::Button> btnDoubleReward, btnVIPSubscription;
    engine::Colour colourAfterWin, colourAfterLoss;  // of the ad's button
    engine::Ref<engine::CanvasParticles> fxDoubleRewardExplode, fxDoubleRewardLightning;
    engine::Ref<engine::CanvasGroup> groupFXLightning;
};

}  // namespace Orvale
