#pragma once

#include "liveops/passes/screens/season_pass_view.h"
#include "terms/pass_premium_type.h"

namespace Orvale {

class MoneyButton;
struct ConfigPassBenefitsRecord;

// One of the two editions of a pass, Premium or Premium Plus: what the player gets, and a button with the
// price.
class PassViewItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup(EventID pass, PassPremiumType type);

private:
    void ShowRewards(engine::ListOf<engine::Image>& list, const ConfigPassBenefitsRecord* benefits);

    engine::Ref<engine::Label> txtName, txtTiers;  // txtTiers: the tiers that Premium Plus gives at once
    engine::Ref<engine::Image> img_Pass_Icon;
    engine::ListOf<engine::Image> lst_Reward_First, lst_Reward_Second;  // two rows of pictures
    engine::ListOf<engine::Label> lst_TextBenefit;
    engine::Ref<MoneyButton> btnBuy;
    std::size_t nextSkin = 0;  // the index of the season's next skin that ShowRewards puts into a list
};

// Sells the quest pass or the raid pass, in two editions side by side. The screen closes when the player has
// bought one.
class PurchasePassview : public SeasonView {
    DESCRIBED(SeasonView)
public:
    // If the player can't reach many tiers before the season ends, first asks whether he is sure.
    static void Open(EventID pass);
    void PreRender() override;
    void Render(UIState* state) override;

private:
    void OnFrame() override;
    bool IsOver() const override;  // also true when the player has bought the pass
    void OnClickShowRule();

    engine::Ref<engine::Label> txtSeason;  // the player's tier, and the time until the season ends
    engine::Ref<PassViewItem> pass_Premium, pass_Premium_Plus;
    // Empty spaces on both sides of Premium. They keep it in the middle if Premium Plus isn't sold.
    std::vector<engine::Ref<engine::SceneObject>> beside;
};

}  // namespace Orvale
