#pragma once

#include "skills/frame/skill_item.h"

namespace Orvale {

// A pumpkin that sits down before an enemy and laughs. It counts down and explodes three times: first in red,
// then in yellow, and last in green.
class BabyPumpkin : public SkillItem {
    DESCRIBED(SkillItem)
public:
    static int ActivePumpkin();  // how many pumpkins are in the battle
    // The enemy whom any shot has hit last. The next pumpkin sits down before him.
    static inline ZombieHandle lastzombiebehit;

private:
    static constexpr int kColours = 3;  // 0 is red, 1 yellow and 2 green

    engine::Routine<> Live() override;
    void Show(int colour);  // gives the pumpkin this colour, and lets it swell for a moment
    void Explode(int colour);
    // Gives `place`, or a place beside it if another pumpkin is there.
    static engine::Vec3 CorrectPosition(engine::Vec3 place);

    // ---- Values from the template
    // The pumpkin in each colour, and the number above it.
    engine::Ref<engine::SceneObject> eff_red, eff_yellow, eff_green, countdown;
    std::vector<engine::TemplateRef> blasts;  // the effect of the explosion in each colour
};

}  // namespace Orvale
