#pragma once

#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/render/visual.h"

namespace Orvale {

// A beacon is in Behit for some seconds after a hit. In None it doesn't charge, because the battle hasn't
// begun or its health is used up.
DESCRIBED_ENUM(BEACON_STATUS, int, None = 0, Charging = 1, Behit = 2, Full = 3, Dead = 4)

// Shows the state of a beacon: its charge, its shield, hits and its end.
class BeaconFXController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(float chargeTime);  // the animation takes `chargeTime` seconds, as long as the charge
    void UpdateTime(float chargeRatio, BEACON_STATUS status);  // shows the charge, from 0 to 1, and the state
    void HandleState();                                        // called by UpdateTime; does the showing
    void StartFullFx();  // the beacon is full: its smoke begins to swell

    void ActiveShield(bool show);  // the shield begins to appear, or to dissolve
    void HandleShield();           // each frame: lets the shield appear or dissolve for `shieldTime` seconds
    void PlayImpact();             // shows a hit
    void Behit() { PlayImpact(); }

    void SetShieldValue(float whole);      // 0 is dissolved, 1 is whole
    void SetCharginBarValue(float value);  // 1 is empty, 0 is full
    void SetSmokeVolume(float value);      // grows to 1 during the charge, and to 2 when the beacon is full

private:
    using Part = engine::Ref<engine::SceneObject>;

    void OnFrame() override { HandleShield(); }
    void EnterState();
    void Pump();

    std::string AnimStateName = "Main";
    float AnimDurationPhase1 = 3.33f;  // seconds that the animation takes at normal speed
    float randomRangeBehit = 1.5f;     // metres from the beacon's middle in which impacts show
    // How long the smoke of a full beacon swells, and how long the shield appears or dissolves.
    float pumpTime = 0.5f, shieldTime = 1;  // seconds
    engine::Ref<engine::Animator> anim;
    engine::Ref<engine::Visual> chargingBarObj, smokeVolumeObj, shieldObj;
    // The light of a beacon that charges, two effects of a full one, and the effect of a dead one.
    Part chargingLight, smokeBlowout, smokeArea, brokeDown;
    std::vector<Part> behitShieldImpact, behitPointImpact;  // pools of effects

    BEACON_STATUS state = BEACON_STATUS::None, oldState = BEACON_STATUS::None;
    float ratio = 0;  // how far the beacon is charged, from 0 to 1
    // The volume of the smoke, from 1 to 2, and the speed of the animation.
    float pumpVolume = 1, animSpeedRatio = 0;
    float countShieldTime = 0;  // seconds until the shield has appeared or dissolved
    float countPumpTime = 0;    // seconds since the beacon was full
    bool isShieldActive = false;
};

}  // namespace Orvale
