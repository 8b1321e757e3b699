#pragma once

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

class PrizeInfo;
class RewardCell;
struct ConfigELOExchangeSpinExchangeRewardRecord;

// A thing that the player can buy for crystals, with its price. The screen below shows a list of them.
class ELO_ExchangeSpinExchangeItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Offer = ConfigELOExchangeSpinExchangeRewardRecord;

    void Init(const Offer& row);

    const Offer* offer = nullptr;

private:
    void OnClickContain();   // a tap on the picture, which shows more about the thing
    void OnClickExchange();  // a tap on the price

    engine::Ref<RewardCell> cell;
    engine::Ref<engine::Label> remainingExchange;  // how often the player can still buy the thing
    engine::Ref<engine::Button> btnExchange;
};

// Asks the player how often he wants to buy the thing, before he pays with his crystals.
class ELO_ExchangeSpinExchangePanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(const ELO_ExchangeSpinExchangeItem::Offer& offer);

private:
    void Refresh();
    void SetTimes(int next);
    void OnExchangeTimesSliderValueChanged(float value);
    void OnClickAdd() { SetTimes(times + 1); }
    void OnClickMinus() { SetTimes(times - 1); }
    void OnClickConfirm();
    void OnClickClose();

    engine::Ref<engine::Image> icon;
    // The crystals to pay, what the player gets for them, and the question how often he wants to buy.
    engine::Ref<engine::Label> totalCost, totalReceived, description;
    engine::Ref<engine::SceneObject> exchangeTimesGroup;
    engine::Ref<engine::Slider> exchangeTimesSlider;
    const ELO_ExchangeSpinExchangeItem::Offer* offer = nullptr;
    int times = 1, most = 1;  // how often the player wants to buy the offer, and how often he can
};

// The shop of an exchange, where the player spends the crystals that he has won with spins.
class ELO_ExchangeSpinExchangeView : public View {
    DESCRIBED(View)
public:
    void OnContainClick(const ELO_ExchangeSpinExchangeItem::Offer& offer);   // shows more about the offer
    void OnClickExchange(const ELO_ExchangeSpinExchangeItem::Offer& offer);  // opens `exchangePanel`

private:
    void PreRender() override;
    void Render(UIState* state) override;
    void OnClickAddCrystal();  // only tells the player how to earn crystals

    engine::ListOf<ELO_ExchangeSpinExchangeItem> items;
    engine::Ref<ELO_ExchangeSpinExchangePanel> exchangePanel;
    engine::Ref<engine::Label> currentCrystal;
    engine::Ref<PrizeInfo> info;
    int currentSelectedID = 0;  // the id of the offer that `info` describes; 0 if none
};

}  // namespace Orvale
