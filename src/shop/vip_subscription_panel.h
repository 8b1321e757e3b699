#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

class SkinVideoButton;

// What the subscription brings and costs, and how long it still runs. It stands in its popup and in the
// store.
class VipSubscriptionPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::Ref<VipSubscriptionPanel> Instance;  // the one shown last

private:
    void OnEnable() override;
    void OnFrame() override;
    void ShowRunning(double seconds);
    void ShowPrice();
    void ShowButton(int text, bool isUsable);

    void OnButtonMoreInfo();
    void OnButtonPrivacy();
    void OnButtonTermOfUse() { OnButtonPrivacy(); }
    void OnButtonActive();
    void OnToolTipTouchAreaPointerDown();

    engine::Ref<engine::Image> imgRewardGunSkin;
    engine::Ref<engine::Label> txtGunSkinName, txtGun, txtRemainingTime;
    engine::Ref<engine::SceneObject> freeTag, obtainedTag, btnQues, imgClock, groupPrivacyAndTermOfUse;
    engine::Ref<engine::Button> btnActivate;
    engine::Ref<SkinVideoButton> btnVideo;
    engine::ListOf<engine::Label> txtBenefit;
};

}  // namespace Orvale
