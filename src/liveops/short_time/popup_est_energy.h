#pragma once

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// Refills the event's energy: for an ad, for gold, or faster by itself for money.
class PopupESTEnergy : public View {
    DESCRIBED(View)
public:
    static const engine::Ref<PopupESTEnergy>& Instance();  // absent while it is closed

    void PreRender() override;
    engine::Vec3 RefillPoint() const { return GoldNumber->Position(); }  // where the icons fly from

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnEnergyChange(float);
    void Refresh();

    void OnAdsRefillClick();
    void OnGoldRefillClick();
    void OnBoostClick();
    void OnCloseClick();
    void OnQuestionClick();

    engine::Ref<engine::Label> AdsNumber, GoldNumber, BoostDes;
    engine::Ref<engine::Button> BtnAds, GoldPrice, BoostPrice;  // their texts say what is left, or the price
    engine::Ref<engine::SceneObject> Boost, AboutBoost, BoostActivated;
    float lastRefill = -10;
};

}  // namespace Orvale
