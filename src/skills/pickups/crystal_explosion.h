#pragma once

#include "skills/frame/skill_item.h"
#include "skills/pickups/gun_pickups.h"

namespace Orvale {

// What a crystal does when it bursts.
struct CrystalPower {
    float factor = 1;       // of the launch's damage. What hurts over time does a part of it each second
    float seconds = 5;      // so long he burns, is poisoned, frozen or stunned, and so long lightning strikes
    float reach = 3;        // metres, at any height
    float poison = 0.5f;    // of its damage a second, each half second
};

// The burst of a crystal, which does all that its colour says: red strikes, orange burns, yellow leaves a totem
// of lightning, green poisons, blue freezes, violet stuns, and the rainbow does it all. For the crystals that lie
// about, and for those that hang above heads.
//
//     launch->Spawn<CrystalExplosion>(burst, place, CrystalSkillType::Blue, CrystalPower{.factor = 6});
class CrystalExplosion final : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(CrystalSkillType of, const CrystalPower& how) { colour = of, power = how; }
    // Of the children that are named after the colours, the one.
    static void ShowColour(const engine::SceneObject& body, CrystalSkillType colour);

private:
    engine::Routine<> Live() override;
    void Strike(ZombieBase& enemy) const;
    bool Does(CrystalSkillType part) const { return colour == part || colour == CrystalSkillType::Rainbow; }

    CrystalSkillType colour = CrystalSkillType::Red;
    CrystalPower power;
    engine::TemplateRef totem;
};

}  // namespace Orvale
