#include "battle/level/unused/beacon_fx_controller.h"

#include "engine/core/random.h"
#include "engine/core/time.h"

namespace Orvale {

DESCRIBE(BeaconFXController, AnimStateName, AnimDurationPhase1, randomRangeBehit, pumpTime, shieldTime, anim,
         chargingBarObj, smokeVolumeObj, shieldObj, chargingLight, smokeBlowout, smokeArea, brokeDown,
         behitShieldImpact, behitPointImpact)

void BeaconFXController::Init(float chargeTime) {
    ActiveShield(true);
    animSpeedRatio = AnimDurationPhase1 / chargeTime;
    anim->SetSpeed(0);
    anim->Play(AnimStateName);
}

void BeaconFXController::UpdateTime(float ratio, BEACON_STATUS status) {
    if (std::exchange(state, status) != status) Enter(status);
    if (state == BEACON_STATUS::Charging) {
        chargingBarObj->OwnMaterial().Set("_Control", 1 - ratio);
        SetSmokeVolume(ratio);
    } else if (state == BEACON_STATUS::Full) {
        countPumpTime += engine::Time::UnscaledDelta();
        SetSmokeVolume(1 + engine::Clamp01(countPumpTime / pumpTime));
        for (const Part& smoke : {smokeBlowout, smokeArea}) smoke->SetActive(countPumpTime >= pumpTime);
    }
}

void BeaconFXController::Enter(BEACON_STATUS status) {
    const bool charges = status == BEACON_STATUS::Charging || status == BEACON_STATUS::Full;
    anim->SetSpeed(charges ? animSpeedRatio : 0);
    chargingLight->SetActive(charges);
    countPumpTime = 0;
    if (status != BEACON_STATUS::Dead) return;
    brokeDown->SetActive(true);
    ActiveShield(false);
}

void BeaconFXController::ActiveShield(bool show) {
    if (std::exchange(isShieldActive, show) == show) return;
    shieldObj->Object().SetActive(true);
    shieldObj->OwnMaterial().Set("_DissolveControl", show ? 0.0f : 1.0f);
    countShieldTime = shieldTime;
}

void BeaconFXController::OnFrame() {
    if (countShieldTime <= 0) return;
    countShieldTime -= engine::Time::Delta();
    const float left = engine::Clamp01(countShieldTime / shieldTime),
                whole = isShieldActive ? 1 - left : left;
    shieldObj->OwnMaterial().Set("_DissolveControl", whole);
    shieldObj->OwnMaterial().Set("_DissolveThreshold", 1 - whole);
    if (countShieldTime <= 0) shieldObj->Object().SetActive(isShieldActive);
}

void BeaconFXController::PlayImpact() {
    const engine::Vec3 point =
        Position() + engine::Random::InsideUnitSphere() * randomRangeBehit + engine::Vec3::Up();
    const auto playOneOf = [point](const std::vector<Part>& pool) {
        for (const Part& effect : pool) {
            if (effect->IsActiveSelf()) continue;
            effect->SetPosition(point);
            return effect->SetActive(true);
        }
    };
    if (isShieldActive) playOneOf(behitShieldImpact);
    playOneOf(behitPointImpact);
}

}  // namespace Orvale
