// Every shot and every turn of the view makes a gun less accurate for a moment. Two values show this, and
// shrink again by themselves:
// - `curAccuracy` is the spread of the bullets, in per cent of the widest one. A larger value means a less
//   accurate gun, so DescreaseAccuracy makes it grow.
// - `currentCrosshairValue` is the size of the crosshair on the screen. It does not influence the bullets.

#include "engine/core/time.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/target_panel.h"

namespace Orvale {

using namespace engine;

// Spread, sway and lag are multiplied by this factor. It is below 1 while the player aims down the sights.
float GunController::AimFactor() const {
    return playerController->IsMain() && playerController->isAds ? ZoomInAccuracyIncrease : 1;
}

void GunController::ResetAccuracy() {
    accuracyIncreaseTweener.Kill();
    accuracyDecreaseTweener.Kill();
    accuracyDecreaseMovingTweener.Kill();
    curAccuracy = minAccuracy;
    UpdateAccuracy();
}

// ---- Spread

void GunController::DescreaseAccuracy() {
    if (isReloading || IsBrokenThorActive()) return;  // the lightning gun sets its spread by its heat
    StepCrosshairOnFire();
    if (alphaUpRadius <= 0) return;
    accuracyDecreaseTweener.Complete();
    const float limit = maxAccuracy * AimFactor();
    // If `maxRadius` is 1 or more, a single shot widens the spread to its limit.
    const float target = std::min(curAccuracy + std::ceil(maxRadius * (limit - minAccuracy)), limit);
    Spread(accuracyDecreaseTweener, target, /*seconds=*/100 / alphaUpRadius);
}

void GunController::DescreaseAccuracyMoving(float deltaDist) {
    if (isReloading || IsBrokenThorActive()) return;
    StepCrosshairOnMove();
    if (alphaUpRadius <= 0) return;
    accuracyDecreaseMovingTweener.Complete();
    const float firingFactor = isStartShooting ? 2 : 0.5f;  // a turn matters more while the gun fires
    const float target = std::min(maxAccuracy * AimFactor(), curAccuracy + deltaDist) * firingFactor;
    Spread(accuracyDecreaseMovingTweener, target, /*seconds=*/50 / alphaUpRadius);
}

void GunController::IncreaseAccuracy() {
    if (curAccuracy == minAccuracy) return;
    accuracyIncreaseTweener.Kill();
    accuracyIncreaseTweener = TweenAccuracy(minAccuracy, /*seconds=*/100 / alphaDownRadius * AimFactor());
}

// Changes the spread to `target`, and then lets it shrink again.
void GunController::Spread(Tween& tween, float target, float seconds) {
    if (target != curAccuracy) tween = TweenAccuracy(target, seconds).OnEnd([this] { IncreaseAccuracy(); });
}

Tween GunController::TweenAccuracy(float target, float seconds) {
    const auto set = [this](float value) {
        curAccuracy = value;
        UpdateAccuracy();
    };
    return Tween::To(
               *this, [this] { return curAccuracy; }, set, target, seconds)
        .Ease(Ease::Linear);
}

// ---- Crosshair

// While these two guns reload, the HUD shows no reload ring, and their crosshair shrinks at its usual speed.
void GunController::SetupCrossHair() { offCrosshair = !Is(GunType::Bee) && !Is(GunType::Blaster); }

// A turn of the view can make the crosshair half as large again as shots can.
void GunController::StepCrosshairOnFire() { StepCrosshair(crosshairMaxValue); }
void GunController::StepCrosshairOnMove() { StepCrosshair(1.5f * crosshairMaxValue); }

// Makes the crosshair one step larger, but not larger than `cap`.
void GunController::StepCrosshair(float cap) {
    if (currentCrosshairValue >= cap) return;
    currentCrosshairValue =
        std::min(currentCrosshairValue + cap / static_cast<float>(shotsToMaxCrosshair), cap);
    ShowCrosshair(currentCrosshairValue);
}

void GunController::RecoveryCrosshair() {
    currentCrosshairValue = std::clamp(currentCrosshairValue, 0.0f, crosshairMaxValue);
    if (!isReloading) {
        const float haste = IsStopShoting ? 2 : 1;  // `IsStopShoting`: the player is kept from firing
        const float step = stepCrosshairValue * crosshairRecoverAmplify * Time::Delta() * haste;
        currentCrosshairValue = std::max(currentCrosshairValue - step, 0.0f);
    }
    // While the HUD shows the reload ring, the crosshair is at its narrowest.
    const float shown = isReloading ? 0 : currentCrosshairValue;
    if (!Approximately(shown, lastCrosshairValue)) ShowCrosshair(shown);
}

void GunController::ShowCrosshair(float value) {
    lastCrosshairValue = value;
    if (const auto hud = MainUIEvent::Current(); hud && playerController->IsMain())
        hud->targetPanel->UpdateAccuracy(value);
}

}  // namespace Orvale
