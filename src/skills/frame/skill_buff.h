#pragma once

#include <string>

#include "engine/scene/component.h"

namespace Orvale {

class GunController;

// A buff of the gun that comes and goes by itself. Its object stands at the muzzle, and what is below it is
// shown while the buff holds.
class SkillBuff : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct Numbers {
        float seconds = 3, pause = 5;
        double pace = 1, criticals = 1, damage = 1;  // as GunBuffs takes them
    };
    void Begin(GunController& gun, const std::string& source, const Numbers& numbers);
    void End();

private:
    engine::Routine<> ComeAndGo();
    void Switch(bool isOn);
    void OnLateFrame() override;

    engine::Ref<GunController> gun;
    std::string source;
    Numbers numbers;
    engine::RoutineHandle cycle;
};

}  // namespace Orvale
