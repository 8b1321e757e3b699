#pragma once

#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/render/visual.h"

namespace Orvale {

DESCRIBED_ENUM(BEACON_STATUS, int, None = 0, Charging = 1, Behit = 2, Full = 3, Dead = 4)

// What is seen of a beacon's state.
class BeaconFXController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(float chargeTime);  // its clip then ends as the charge is full
    void UpdateTime(float ratio, BEACON_STATUS status);
    void ActiveShield(bool show);
    void PlayImpact();

private:
    using Part = engine::Ref<engine::SceneObject>;

    void OnFrame() override;
    void Enter(BEACON_STATUS status);
    void SetSmokeVolume(float value) { smokeVolumeObj->OwnMaterial().Set("_Control", value); }

    std::string AnimStateName = "Main";
    float AnimDurationPhase1 = 3.33f, randomRangeBehit = 1.5f, pumpTime = 0.5f, shieldTime = 1;
    engine::Ref<engine::Animator> anim;
    engine::Ref<engine::Visual> chargingBarObj, smokeVolumeObj, shieldObj;
    Part chargingLight, smokeBlowout, smokeArea, brokeDown;
    std::vector<Part> behitShieldImpact, behitPointImpact;  // off while they are free

    BEACON_STATUS state = BEACON_STATUS::None;
    float animSpeedRatio = 0, countShieldTime = 0, countPumpTime = 0;
    bool isShieldActive = false;
};

}  // namespace Orvale
