#pragma once

#include <optional>

#include "meta/power/power_counter.h"
#include "ui/screen_wrapper.h"

namespace Orvale {

// Each ScreenWrapper needs a controller class. This class adds nothing to its base.
class Static_UpdatePowerController : public PimLibs::UI::Controller {};

// An overlay over all screens, which shows how the player's power rises. Otherwise it is invisible. Call
// CacheOldPower before the power changes, and ShowRise afterwards.
class Static_UpdatePowerView
    : public ScreenWrapper<Static_UpdatePowerView, Static_UpdatePowerController, ViewLayerType::Highest> {
    DESCRIBED(BaseView)
public:
    static double& OldPower();  // the power at which the overlay begins to count
    static double& NewPower();  // the power at which the overlay ended the last time
    // Notes the power at which the overlay will begin. Without an argument, this is the player's power now.
    static void CacheOldPower(std::optional<double> power = {});
    static bool IsApplyEffect();  // false in the Outbreak, where no screen shows how the power rises
    static bool ShowRise();       // shows how the power has risen; false if nothing is shown

    // Shows how the power rises from `oldPower` to `newPower`. Without arguments, these are OldPower and the
    // player's power now. Returns false and shows nothing if the power has not risen, or during the tutorial
    // for new players.
    bool PlayEffect(std::optional<double> oldPower = {}, std::optional<double> newPower = {});
    bool IsShowing() const { return elapsedTime.has_value(); }
    void OnButtonSpeedUp(float scale);  // `scale` is a factor, such as 4

    void InitUI() override;
    void UpdateView() override;

private:
    void LetTouch(bool touchable);  // whether the overlay takes all touches

    engine::Ref<engine::SceneObject> animAppear;  // everything that is visible
    engine::Ref<engine::SceneObject> groupAudio;  // inactive if the player has switched sounds off
    engine::Ref<engine::CanvasGroup> panel;
    engine::Ref<engine::Label> txtAllGunPowerUp;
    engine::Ref<PowerCounter> counter;
    float duration = 4;                // seconds until the overlay fades out
    float speedScale = 1;              // above 1 after the player has tapped to speed it up
    std::optional<float> elapsedTime;  // seconds since the overlay appeared; none while it is invisible
    engine::Tween sequenceUpdatePower, tweenHide;
};

}  // namespace Orvale
