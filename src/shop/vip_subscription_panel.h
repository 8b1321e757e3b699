#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

class SkinVideoButton;

// Shows what the subscription brings and costs, and how long it still runs. This panel is in the
// subscription's popup and in the shop.
class VipSubscriptionPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::Ref<VipSubscriptionPanel> Instance;  // the panel that was shown last

private:
    void OnEnable() override;
    void OnFrame() override;
    void ShowRunning(double seconds);  // for a subscriber: the time that is left
    void ShowPrice();                  // for players without a subscription: the price
    void ShowButton(int text, bool isUsable);

    void OnButtonMoreInfo();                         // says how to cancel the subscription
    void OnButtonPrivacy();                          // opens a web page
    void OnButtonTermOfUse() { OnButtonPrivacy(); }  // the same page has the terms of use
    void OnButtonActive();                           // buys the subscription
    void OnToolTipTouchAreaPointerDown();            // explains the gun skin

    engine::Ref<engine::Image> imgRewardGunSkin;
    engine::Ref<engine::Label> txtGunSkinName, txtGun, txtRemainingTime;
    // `freeTag` and `obtainedTag` say whether the player already owns the gun skin. `btnQues` explains the
    // skin.
    engine::Ref<engine::SceneObject> freeTag, obtainedTag, btnQues, imgClock, groupPrivacyAndTermOfUse;
    engine::Ref<engine::Button> btnActivate;
    engine::Ref<SkinVideoButton> btnVideo;
    engine::ListOf<engine::Label> txtBenefit;  // a line for each advantage
};

}  // namespace Orvale
