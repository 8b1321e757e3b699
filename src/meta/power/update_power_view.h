#pragma once

#include <optional>

#include "engine/core/tween.h"
#include "engine/ui/widgets.h"
#include "ui/screen_wrapper.h"

namespace Orvale {

// What the overlay and the popup share: the power runs up while its increase runs down.
class PowerCounter : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float kWait = 2, kCount = 1, kFade = 0.5f;  // seconds
    using Writer = std::string (*)(double);

    // Shows the beginning, and gives the tween that counts.
    engine::Tween Count(double from, double to, double increase, Writer write);

    engine::Ref<engine::Label> txtUserPower, txtPowerIncrease;
    engine::Ref<engine::Image> imgIconIncrease;

private:
    std::optional<engine::Colour> oldTextColor;
};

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

class Popup_UpdatePowerController : public PimLibs::UI::Controller {};
// The same as a popup that removes itself. Its parameters are the old and the new power. Nothing opens it.
class Popup_UpdatePowerView
    : public ScreenWrapper<Popup_UpdatePowerView, Popup_UpdatePowerController, ViewLayerType::Topmost> {
    DESCRIBED(BaseView)
public:
    void StartView() override;
    void UpdateView() override;

private:
    engine::Ref<engine::SceneObject> animAppear;
    engine::Ref<engine::CanvasGroup> groupContent;
    engine::Ref<PowerCounter> counter;
    float duration = 4;
    std::optional<float> elapsedTime;
    engine::Tween sequenceUpdatePower, tweenHide;
};

}  // namespace Orvale
