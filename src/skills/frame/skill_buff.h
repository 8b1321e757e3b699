#pragma once

#include <string>

#include "engine/scene/component.h"

namespace Orvale {

class GunController;

// Makes the gun stronger for some seconds, again and again until End. The object of this component follows
// the muzzle. Its children are the effect of the buff, and are only shown while the gun is stronger.
class SkillBuff : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct Numbers {
        float seconds = 3, pause = 5;  // how long the gun is stronger, and the seconds until the next time
        // Factors, as in GunBuffs. `pace` applies to the time between two shots, so 0.5 doubles the fire
        // rate. `criticals` applies to the chance of a critical hit.
        double pace = 1, criticals = 1, damage = 1;
    };
    // `source` names the skill in GunBuffs. Each skill needs a name of its own.
    void Begin(GunController& gun, const std::string& source, const Numbers& numbers);
    void End();  // makes the gun as strong as before

private:
    engine::Routine<> ComeAndGo();
    void Switch(bool isOn);  // makes the gun stronger, or as strong as before
    void OnLateFrame() override;

    engine::Ref<GunController> gun;
    std::string source;
    Numbers numbers;
    engine::RoutineHandle cycle;  // runs ComeAndGo
};

}  // namespace Orvale
