#pragma once

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// The popup in which the player gets more energy for the short-time event ("EST"): some for an ad, some for
// gold, or a boost for real money, which makes energy come back faster.
class PopupESTEnergy : public View {
    DESCRIBED(View)
public:
    static const engine::Ref<PopupESTEnergy>& Instance();  // empty while the popup is closed

    void PreRender() override;
    // The place from which the icons of new energy fly to the top bar.
    engine::Vec3 RefillPoint() const { return GoldNumber->Position(); }

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnEnergyChange(float);  // the argument is only for the top bar
    void Refresh();

    void OnAdsRefillClick();
    void OnGoldRefillClick();
    void OnBoostClick();
    void OnCloseClick();
    void OnQuestionClick();  // explains the boost

    // The energy for an ad ("+2"), the energy for gold ("+10"), and the time that the boost saves ("20%").
    engine::Ref<engine::Label> AdsNumber, GoldNumber, BoostDes;
    // Buttons. The text of the first is the number of ads that are left today, the others show their prices.
    engine::Ref<engine::Button> BtnAds, GoldPrice, BoostPrice;
    // The offer of the boost, the button that explains it, and a sign that the player has bought it.
    engine::Ref<engine::SceneObject> Boost, AboutBoost, BoostActivated;
    // When the energy last changed, in seconds since the start of the game. -10 means long ago.
    float lastRefill = -10;
};

}  // namespace Orvale
