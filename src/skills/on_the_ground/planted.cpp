// Skills that put one thing where the enemy was hit. What their things do is in the skills' data
// (ThrownThing).
//
// The 8 of a CrowdSkill means metres: the skill only starts at a boss, or if another enemy is within 8 m of
// the one who was hit.

#include "engine/core/time.h"
#include "skills/frame/one_item_skill.h"
#include "skills/frame/thrown_skill.h"

namespace Orvale {

using namespace engine;

// Ice closes around everybody near it, and then bursts.
class FrostNovaSkill : public CrowdSkill<PlantedSkill<DamageType::FrostNova>, 8> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(FrostNovaSkill, _skillSets, things)

// A plant grows, poisons all who stood there at that moment, and then bursts.
class PoisonIvySkill : public CrowdSkill<PlantedSkill<DamageType::PoisonIvy>, 8> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(PoisonIvySkill, _skillSets, things)

// ---- A devil who stuns the enemies around him, strikes them, and puts them to flight. Whoever has less than
// a tenth of his health after a strike dies at once, except bosses.

class DevilIncarnationItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    Routine<> Arrive() override {
        start = Time::Now();
        co_return;
    }

    void StrikeDone(ZombieBase& enemy) override {
        constexpr double kTooWeak = 0.1;   // the part of his full health below which an enemy dies
        constexpr float kStunEnds = 2.5f;  // seconds from the devil's arrival to the end of his stun
        const Stroke& now = CurrentStroke();
        if (now.damageMultiplier && !enemy.IsBoss() && enemy.CurTotalHP() < kTooWeak * enemy.TotalHP())
            Hit(enemy, *now.damageMultiplier, {.shows = false, .kills = true});
        if (now.fearTime <= 0 || enemy.isDead()) return;
        // An enemy who can't break off his attack to flee is stunned instead, until the devil's stun ends.
        const float stunLeft = start + kStunEnds - Time::Now();
        if (!Targets::IsTooBusyToFlee(enemy)) {
            if (!Holds::Has(enemy, Hold::Fear))
                launch->Hold(enemy, {.kind = Hold::Fear, .seconds = now.fearTime});
        } else if (stunLeft > 0) {
            launch->Hold(enemy, {.kind = Hold::Stun, .seconds = stunLeft});
        }
    }

    float start = 0;  // game time at which the devil came
};
DESCRIBE(DevilIncarnationItem)

class DevilIncarnationSkill : public PlantedSkill<DamageType::DevilIncarnation> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent& hit) override {
        // Unlike the other skills in this file, this one uses the damage factor of the gun's skin.
        launch->damage *= manager.GetDmgRate(DamageType());
        PlantedSkill::ActiveSkill(manager, hit);
    }
};
DESCRIBE(DevilIncarnationSkill, _skillSets, things)

}  // namespace Orvale
