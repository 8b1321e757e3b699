#pragma once

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

class PrizeInfo;
class RewardCell;
struct ConfigELOExchangeSpinExchangeRewardRecord;

// Something that crystals buy.
class ELO_ExchangeSpinExchangeItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Offer = ConfigELOExchangeSpinExchangeRewardRecord;

    void Init(const Offer& row);

    const Offer* offer = nullptr;

private:
    void OnClickContain();
    void OnClickExchange();

    engine::Ref<RewardCell> cell;
    engine::Ref<engine::Label> remainingExchange;
    engine::Ref<engine::Button> btnExchange;
};

// Asks how many times he wants to exchange, before he pays with his crystals.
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
    engine::Ref<engine::Label> totalCost, totalReceived, description;
    engine::Ref<engine::SceneObject> exchangeTimesGroup;
    engine::Ref<engine::Slider> exchangeTimesSlider;
    const ELO_ExchangeSpinExchangeItem::Offer* offer = nullptr;
    int times = 1, most = 1;
};

// Where the crystals of the exchange spin go.
class ELO_ExchangeSpinExchangeView : public View {
    DESCRIBED(View)
public:
    void OnContainClick(const ELO_ExchangeSpinExchangeItem::Offer& offer);
    void OnClickExchange(const ELO_ExchangeSpinExchangeItem::Offer& offer);

private:
    void PreRender() override;
    void Render(UIState* state) override;
    void OnClickAddCrystal();

    engine::ListOf<ELO_ExchangeSpinExchangeItem> items;
    engine::Ref<ELO_ExchangeSpinExchangePanel> exchangePanel;
    engine::Ref<engine::Label> currentCrystal;
    engine::Ref<PrizeInfo> info;
    int currentSelectedID = 0;
};

}  // namespace Orvale
