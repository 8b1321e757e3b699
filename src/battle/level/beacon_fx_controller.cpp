#include "battle/level/beacon_fx_controller.h"

#include <utility>

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"

namespace Orvale {

DESCRIBE(BeaconFXController, AnimStateName, AnimDurationPhase1, randomRangeBehit, pumpTime, shieldTime, anim,
         chargingBarObj, smokeVolumeObj, shieldObj, chargingLight, smokeBlowout, smokeArea, brokeDown,
         behitShieldImpact, behitPointImpact)

namespace {

// Shows an effect of the pool that is not playing. Shows nothing while all of them play.
void PlayFreeEffect(const std::vector<engine::Ref<engine::SceneObject>>& pool, engine::Vec3 point) {
    for (const auto& effect : pool) {
        if (effect->IsActiveSelf() && !effect->Get<engine::Effect>()->IsOver()) continue;
        effect->SetActive(false);
        effect->SetPosition(point);
        return effect->SetActive(true);
    }
}

}  // namespace

void BeaconFXController::Init(float chargeTime) {
    ActiveShield(true);
    animSpeedRatio = chargeTime > 0 ? AnimDurationPhase1 / chargeTime : 1;
    anim->SetSpeed(0);
    anim->Play(AnimStateName);
}

// ---- The charge

// Called in each frame with the beacon's charge, from 0 to 1, and its state.
void BeaconFXController::UpdateTime(float chargeRatio, BEACON_STATUS status) {
    ratio = chargeRatio;
    oldState = state;
    state = status;
    HandleState();
}

void BeaconFXController::HandleState() {
    if (state != oldState) EnterState();
    if (state == BEACON_STATUS::Full) Pump();
    if (state != BEACON_STATUS::Charging) return;
    SetCharginBarValue(1 - ratio);  // 0 is a full bar
    SetSmokeVolume(ratio);
}

void BeaconFXController::EnterState() {
    // A hit also darkens the beacon, until it charges again.
    const bool isLit = state == BEACON_STATUS::Charging || state == BEACON_STATUS::Full;
    anim->SetSpeed(isLit ? animSpeedRatio : 0);
    chargingLight->SetActive(isLit);
    if (state == BEACON_STATUS::Full) StartFullFx();
    if (state != BEACON_STATUS::Dead) return;
    brokeDown->SetActive(true);
    ActiveShield(false);
}

void BeaconFXController::StartFullFx() {
    countPumpTime = 0;
    pumpVolume = 1;
}

// The smoke of a full beacon swells. A full beacon wins the battle, which slows the game down, so the smoke
// swells in real time.
void BeaconFXController::Pump() {
    countPumpTime += engine::Time::UnscaledDelta();
    pumpVolume = 1 + engine::Clamp01(countPumpTime / pumpTime);
    SetSmokeVolume(pumpVolume);
    if (countPumpTime < pumpTime) return;
    smokeBlowout->SetActive(true);
    smokeArea->SetActive(true);
}

void BeaconFXController::SetCharginBarValue(float value) {
    chargingBarObj->OwnMaterial().Set("_Control", value);
}
void BeaconFXController::SetSmokeVolume(float value) { smokeVolumeObj->OwnMaterial().Set("_Control", value); }

// ---- The shield

void BeaconFXController::ActiveShield(bool show) {
    if (isShieldActive == show) return;
    isShieldActive = show;
    shieldObj->Object().SetActive(true);
    countShieldTime = shieldTime;
    SetShieldValue(show ? 0 : 1);
}

void BeaconFXController::HandleShield() {
    if (countShieldTime <= 0) return;
    countShieldTime -= engine::Time::Delta();
    const float timeLeft = engine::Clamp01(countShieldTime / shieldTime);
    SetShieldValue(isShieldActive ? 1 - timeLeft : timeLeft);
    if (countShieldTime <= 0) shieldObj->Object().SetActive(isShieldActive);
}

void BeaconFXController::SetShieldValue(float whole) {
    shieldObj->OwnMaterial().Set("_DissolveControl", whole);
    shieldObj->OwnMaterial().Set("_DissolveThreshold", 1 - whole);
}

void BeaconFXController::PlayImpact() {
    const engine::Vec3 point =
        Position() + engine::Random::InsideUnitSphere() * randomRangeBehit + engine::Vec3::Up();
    if (isShieldActive) PlayFreeEffect(behitShieldImpact, point);
    PlayFreeEffect(behitPointImpact, point);
}

}  // namespace Orvale
