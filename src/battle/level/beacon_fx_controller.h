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
    void UpdateTime(float chargeRatio, BEACON_STATUS status);
    void HandleState();
    void StartFullFx();

    void ActiveShield(bool show);
    void HandleShield();  // for one frame: it dissolves in or out
    void PlayImpact();
    void Behit() { PlayImpact(); }

    void SetShieldValue(float whole);
    void SetCharginBarValue(float value);
    void SetSmokeVolume(float value);  // to 1 while it charges, to 2 when it is full

private:
    using Part = engine::Ref<engine::SceneObject>;

    void OnFrame() override { HandleShield(); }
    void EnterState();
    void Pump();

    std::string AnimStateName = "Main";
    float AnimDurationPhase1 = 3.33f, randomRangeBehit = 1.5f, pumpTime = 0.5f, shieldTime = 1;
    engine::Ref<engine::Animator> anim;
    engine::Ref<engine::Visual> chargingBarObj, smokeVolumeObj, shieldObj;
    Part chargingLight, smokeBlowout, smokeArea, brokeDown;
    std::vector<Part> behitShieldImpact, behitPointImpact;  // effects, each used again when it is over

    BEACON_STATUS state = BEACON_STATUS::None, oldState = BEACON_STATUS::None;
    float ratio = 0, pumpVolume = 1, animSpeedRatio = 0, countShieldTime = 0, countPumpTime = 0;
    bool isShieldActive = false;
};

}  // namespace Orvale
