#pragma once

#include "skills/frame/skill_item.h"

namespace Orvale {

// Laughs, counts down and bursts, three times: red, yellow and green.
class BabyPumpkin : public SkillItem {
    DESCRIBED(SkillItem)
public:
    static int ActivePumpkin();
    static inline ZombieHandle lastzombiebehit;  // by any shot: the next one is for him

private:
    engine::Routine<> Live() override;
    void Show(int state);
    engine::Routine<> CountDown();
    void Explode(int state);
    static engine::Vec3 CorrectPosition(engine::Vec3 place);  // not inside another one

    // Of its template
    engine::Ref<engine::SceneObject> eff_red, eff_yellow, eff_green, countdown;
    std::vector<engine::TemplateRef> blasts;  // one for each colour
};

}  // namespace Orvale
