#pragma once

#include <array>
#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

class ControlResult;
class EndBattleAnimation;
class MoneyButton;
class RewardItem;
struct BattleConfig;
struct SkinForSaleRecord;

// The result on one panel, for players whose variant of "Screen_Battle_Result" is not "Base". It only shows:
// ControlResult books the battle and pays for the ad. Its left column has one offer.
class PanelBattleResult : public engine::Component {
    DESCRIBED(engine::Component)
public:
    template <class T>
    using Ref = engine::Ref<T>;

    static bool IsChosen();
    void ShowResult(ControlResult& controller, const BattleConfig& battle);
    void GiveRewardAdsWinBattle();
    void GiveRewardAdsFailedBattle() { GiveRewardAdsWinBattle(); }
    bool WaitsForClaim() const;  // its button has come in
    static std::string GetStringDifficulty(const BattleConfig& battle);

private:
    friend class EndBattleAnimation;

    void SetDefaultUI();
    void SetHeaderInfo(const BattleConfig& battle);
    void ShowRewardFirst3Mission();
    void ShowReward();
    void ShowRewardBonusWithAds(const BattleConfig& battle);
    int Boost() const;

    // ---- The offer (panel_battle_result_offers.cpp). Each tells whether it had something to offer.
    bool ShowPromotionPack();
    bool ShowOfferSkin();
    bool ShowOfferGold();
    void OnButtonBuySkin();
    void ShowSkinToolTip();
    void DisablePurchase();
    std::array<Ref<engine::CanvasGroup>, 3> Offers() const {
        return {curPromoPack, groupOfferSkin, groupOfferGold};
    }

    void OpenMoreInfo();
    void CloseMoreInfo();

    void OnButtonWatchAdsClick();
    void OnButtonMoreInfoClick();
    void OnButtonCloseMoreInfoClick() { CloseMoreInfo(); }
    void OnButtonClaimClick();

    Ref<engine::SceneObject> groupHeaderMainMissionType, groupHeaderRaidboss, groupMoreInfo, content,
        contentFirst3Mission, leftPanel;
    Ref<engine::Label> txtComplete, txtMission, txtDifficulty, txtRaidbossProgress, txtNoReward, txtNoBonus;
    std::vector<Ref<engine::SceneObject>> lstStatistic;
    std::vector<Ref<engine::Label>> txtStatistic, txtStatisticValue;
    std::vector<Ref<RewardItem>> lstReward;  // cash, gold, box, tokens
    Ref<RewardItem> rewardBonus, rewardFirst3Mission;
    Ref<engine::CanvasGroup> curPromoPack, groupOfferSkin, groupOfferGold;
    Ref<engine::Label> txtPromoName, txtOfferGoldValue, txtSelectedSkinName;
    Ref<engine::Image> imgSelectedSkin;
    Ref<MoneyButton> btnPurchase;
    const SkinForSaleRecord* recordSelectedSkin = nullptr;
    Ref<engine::Image> imgTick;
    Ref<engine::Button> btnWatchAds, btnClaim;
    engine::Colour winTxtColor, loseTxtColor;

    Ref<ControlResult> resultController;
    Ref<EndBattleAnimation> endBattleAnim;
};

}  // namespace Orvale
