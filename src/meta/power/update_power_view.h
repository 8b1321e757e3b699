#pragma once

#include <optional>

#include "meta/power/power_counter.h"
#include "ui/screen_wrapper.h"

namespace Orvale {

class Static_UpdatePowerController : public PimLibs::UI::Controller {};
// Lies unseen over everything, and shows that the player's power has risen: CacheOldPower before the change,
// ShowRise after it.
class Static_UpdatePowerView
    : public ScreenWrapper<Static_UpdatePowerView, Static_UpdatePowerController, ViewLayerType::Highest> {
    DESCRIBED(BaseView)
public:
    static double& OldPower();  // from which the next display starts
    static double& NewPower();
    static void CacheOldPower(std::optional<double> power = {});
    static bool IsApplyEffect();
    static bool ShowRise();  // PlayEffect, if the overlay is there and applies

    // False, and nothing shows, without a rise or in the main tutorial.
    bool PlayEffect(std::optional<double> oldPower = {}, std::optional<double> newPower = {});
    bool IsShowing() const { return elapsedTime.has_value(); }
    void OnButtonSpeedUp(float scale);

    void InitUI() override;
    void UpdateView() override;

private:
    void LetTouch(bool touchable);

    engine::Ref<engine::SceneObject> animAppear, groupAudio;
    engine::Ref<engine::CanvasGroup> panel;
    engine::Ref<engine::Label> txtAllGunPowerUp;
    engine::Ref<PowerCounter> counter;
    float duration = 4, speedScale = 1;
    std::optional<float> elapsedTime;
    engine::Tween sequenceUpdatePower, tweenHide;
};

}  // namespace Orvale
