#pragma once

#include "liveops/passes/screens/season_pass_view.h"
#include "terms/pass_premium_type.h"

namespace Orvale {

class MoneyButton;
struct ConfigPassBenefitsRecord;

// An edition of a season's pass: what it brings, and its price, which buys it.
class PassViewItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup(EventID pass, PassPremiumType type);

private:
    void ShowRewards(engine::ListOf<engine::Image>& list, const ConfigPassBenefitsRecord* benefits);

    engine::Ref<engine::Label> txtName, txtTiers;
    engine::Ref<engine::Image> img_Pass_Icon;
    engine::ListOf<engine::Image> lst_Reward_First, lst_Reward_Second;
    engine::ListOf<engine::Label> lst_TextBenefit;
    engine::Ref<MoneyButton> btnBuy;
    std::size_t nextSkin = 0;  // of the season, to be shown
};

// The two editions of a pass side by side. It closes when one of them is his.
class PurchasePassview : public SeasonView {
    DESCRIBED(SeasonView)
public:
    static void Open(EventID pass);
    void PreRender() override;
    void Render(UIState* state) override;

private:
    void OnFrame() override;
    bool IsOver() const override;
    void OnClickShowRule();

    engine::Ref<engine::Label> txtSeason;  // how far he is, and how long he has
    engine::Ref<PassViewItem> pass_Premium, pass_Premium_Plus;
    // What fills the place of Premium Plus when it isn't sold.
    std::vector<engine::Ref<engine::SceneObject>> beside;
};

}  // namespace Orvale
