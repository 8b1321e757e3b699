// Skills that put one thing where the enemy was hit.

#include "engine/core/time.h"
#include "skills/frame/one_item_skill.h"
#include "skills/frame/thrown_skill.h"

namespace Orvale {

using namespace engine;

// Ice closes around everybody near it, and bursts.
class FrostNovaSkill : public CrowdSkill<PlantedSkill<DamageType::FrostNova>, 8> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(FrostNovaSkill, _skillSets, things)

// A plant that poisons whoever stood there as it grew, and bursts.
class PoisonIvySkill : public CrowdSkill<PlantedSkill<DamageType::PoisonIvy>, 8> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(PoisonIvySkill, _skillSets, things)

// ---- A devil who stuns, strikes twice, and frightens. He leaves nobody with a tenth of his health.

class DevilIncarnationItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    Routine<> Arrive() override {
        start = Time::Now();
        co_return;
    }

    void StrikeDone(ZombieBase& enemy) override {
        constexpr double kTooWeak = 0.1;   // of his health
        constexpr float kStunEnds = 2.5f;  // seconds after he has come
        const Stroke& now = CurrentStroke();
        if (now.damageMultiplier && !enemy.IsBoss() && enemy.CurTotalHP() < kTooWeak * enemy.TotalHP())
            Hit(enemy, *now.damageMultiplier, {.shows = false, .kills = true});
        if (now.fearTime <= 0 || enemy.isDead()) return;
        if (!Targets::IsTooBusyToFlee(enemy)) {
            if (!Holds::Has(enemy, Hold::Fear))
                launch->Hold(enemy, {.kind = Hold::Fear, .seconds = now.fearTime});
        } else if (const float left = start + kStunEnds - Time::Now(); left > 0) {
            launch->Hold(enemy, {.kind = Hold::Stun, .seconds = left});
        }
    }

    float start = 0;
};
DESCRIBE(DevilIncarnationItem)

class DevilIncarnationSkill : public PlantedSkill<DamageType::DevilIncarnation> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent& hit) override {
        launch->damage *= manager.GetDmgRate(DamageType());
        PlantedSkill::ActiveSkill(manager, hit);
    }
};
DESCRIBE(DevilIncarnationSkill, _skillSets, things)

}  // namespace Orvale
