#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// The strip on the result screen that shows what a battle has paid. Beside it are two offers for more cash:
// an ad and the VIP subscription. This class only shows amounts. ControlResult has paid them before.
class RewardEndBattleUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Sprite = engine::Ref<engine::Picture>;

    // The reward of a tower floor: a gun such as "AK47", a skin such as "AK47_2", or an empty text for
    // nothing. This function gives it to the player, and ShowReward shows it.
    static void UnlockGift(const std::string& gift);

    static void LandCash(engine::CanvasParticles& coins);  // sound and sparks when the cash has counted up
    // `cash` includes the three bonuses, which have lines of their own. With `showZero`, a strip without any
    // cash shows why there is none.
    void ShowRewardCash(int cash, int cashBooster, int cashPerk, int cashVIP, bool showZero);
    // The same with gold and the gift of a tower floor.
    void ShowReward(int cash, int cashBooster, int cashPerk, int cashVIP, int gold, const std::string& gift);
    void ShowBoxReward(int count, const Sprite& sprite);
    // `isHiddenObjectDestroyed` adds a bonus: the player has found and shot the battle's hidden object.
    void ShowTokenReward(int count, bool isHiddenObjectDestroyed, const Sprite& sprite);
    void Hide() { Object().SetActive(false); }  // the whole strip

    // The offer to multiply the cash by watching an ad. "Double" is only its old name: `multiplier` may also
    // be 3 or 4.
    void ShowDoubleReward(float multiplier);
    void HideDoubleReward();
    void PlayAnimDoubleCash(int cashFrom, int cashDouble);  // counts the cash up after the ad
    void ShowVIPSubscription();                             // the offer to subscribe
    void HideVIPSubscription() { btnVIPSubscription->SetActive(false); }

    int CashRewardBase = 0;   // the cash without the bonuses, but with what an ad has added
    int CashRewardBonus = 0;  // the sum of the bonuses

private:
    using ObjectRef = engine::Ref<engine::SceneObject>;

    void OnEnable() override;
    void ShowGift(const std::string& gift, float delay);

    // The lines of the strip. `panelSkin` shows the gift of a tower floor, even if it is a gun. A "perk" is a
    // card.
    ObjectRef panelCash, panelCashBonusByPerk, panelCashBonusByBooster, panelCashBonusByVIP;
    // `doubleReward` shows the cash with the ad, and `whyNothing` why a battle has paid no cash.
    ObjectRef panelGold, panelSkin, panelToken, panelBox, doubleReward, rootPanel, whyNothing;
    engine::Ref<engine::Label> txtCash, txtCashByPerk, txtCashBonusByBooster, txtCashBonusByVIP;
    engine::Ref<engine::Label> txtGold, txtSkinName, txtToken, txtBox, txtCashDouble;
    engine::Ref<engine::Image> imgToken, imgSkin, imgBox;
    engine::Ref<engine::Button> btnDoubleReward, btnVIPSubscription;
    engine::Colour colourAfterWin, colourAfterLoss;  // the colours of the ad's button
    engine::Ref<engine::CanvasParticles> fxDoubleRewardExplode, fxDoubleRewardLightning;
    engine::Ref<engine::CanvasGroup> groupFXLightning;
};

}  // namespace Orvale
