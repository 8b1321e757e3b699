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

// The other layout of the result screen: everything on one panel, with an offer in the left column. It is an
// A/B test: players get it if their variant of the feature "Screen_Battle_Result" is not "Base". The panel
// only shows things. ControlResult books the battle, and pays what an ad has earned.
class PanelBattleResult : public engine::Component {
    DESCRIBED(engine::Component)
public:
    template <class T>
    using Ref = engine::Ref<T>;

    static bool IsChosen();  // whether this player gets the panel after this battle
    void ShowResult(ControlResult& controller, const BattleConfig& battle);
    // Both functions show that the player has got the bonus for an ad. In spite of their names they pay
    // nothing.
    void GiveRewardAdsWinBattle();
    void GiveRewardAdsFailedBattle() { GiveRewardAdsWinBattle(); }
    bool WaitsForClaim() const;  // the button for leaving has appeared
    static std::string GetStringDifficulty(const BattleConfig& battle);  // the mission's mood

private:
    friend class EndBattleAnimation;

    void SetDefaultUI();  // hides the parts that only some battles show
    void SetHeaderInfo(const BattleConfig& battle);
    void ShowRewardFirst3Mission();  // only the cash, for new players
    void ShowReward();               // all rewards, for all other players
    void ShowRewardBonusWithAds(const BattleConfig& battle);
    int Boost() const;  // the sum of all bonuses, which are part of the cash

    // ---- The offer (panel_battle_result_offers.cpp). The first two functions return false if they have
    // nothing to offer. Gold is always on offer.
    bool ShowPromotionPack();
    bool ShowOfferSkin();
    bool ShowOfferGold();
    void OnButtonBuySkin();  // asks the player before he pays
    void ShowSkinToolTip();
    void DisablePurchase();  // the player has bought the offer
    std::array<Ref<engine::CanvasGroup>, 3> Offers() const {
        return {curPromoPack, groupOfferSkin, groupOfferGold};
    }

    void OpenMoreInfo();  // shows the battle's statistics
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
    Ref<engine::CanvasGroup> curPromoPack, groupOfferSkin, groupOfferGold;  // one of these offers shows
    Ref<engine::Label> txtPromoName, txtOfferGoldValue, txtSelectedSkinName;
    Ref<engine::Image> imgSelectedSkin;
    Ref<MoneyButton> btnPurchase;
    const SkinForSaleRecord* recordSelectedSkin = nullptr;  // the skin on offer; nullptr if there is none
    Ref<engine::Image> imgTick;                             // shows when the bonus for an ad has been paid
    Ref<engine::Button> btnWatchAds, btnClaim;
    engine::Colour winTxtColor, loseTxtColor;

    Ref<ControlResult> resultController;
    Ref<EndBattleAnimation> endBattleAnim;
};

}  // namespace Orvale
