// A pool opens below the enemy who was hit. Whoever stands in it is slow, burns, and has a clock above his
// head. When the clocks run out it bursts, and kills whom little health is left.

#include <cmath>

#include "guns/gun_controller.h"
#include "skills/frame/burst.h"
#include "skills/frame/one_item_skill.h"

namespace Orvale {

using namespace engine;

struct NecromancerSkillSet {
    DESCRIBED_RECORD()
    float affectRangeRate = 1.2f, slowRate = 0.5f, explosionDamageRate = 1, acidDamageRate = 0.5f;
    bool isDamageZombieOverTime = true, isSlow = true, isSkill30PercentHpRemain = true;
};
DESCRIBE(NecromancerSkillSet, affectRangeRate, slowRate, explosionDamageRate, acidDamageRate,
         isDamageZombieOverTime, isSlow, isSkill30PercentHpRemain)

class NecromancerPool : public BurstWith<NecromancerSkillSet> {
    DESCRIBED(Burst)
    void Prepare() override {
        delay = _chargeUpTime;
        reach = catchReach = _baseAffectRange * set.affectRangeRate;
        catchesOnce = true;
        factor = set.explosionDamageRate;
        blow.withGunDamage = blow.rounds = true;
        Object().SetLocalScale(Vec3::One() * set.affectRangeRate);
        shake.Play(launch->Gun());
    }

    // The clocks run on when another pool takes its place.
    void Catch(ZombieBase& enemy) override {
        if (set.isSlow) Hold(enemy, {.kind = Hold::Slow, .strength = set.slowRate, .look = "Soulless"});
        if (set.isDamageZombieOverTime)
            launch->Hold(enemy, {.kind = Hold::Burn,
                                 .seconds = _chargeUpTime,
                                 .strength = std::trunc(launch->Gun().damage * set.acidDamageRate)});
        if (!set.isSkill30PercentHpRemain) return;
        const SkillLaunch::MarkEnds kill = [by = launch, rate = set.explosionDamageRate](Vec3,
                                                                                         ZombieBase* alive) {
            constexpr double kWeak = 0.3;  // of his health
            if (alive && !alive->IsBoss() && alive->CurTotalHP() < kWeak * alive->TotalHP())
                by->Hit(*alive, rate,
                        {.rounds = true, .shows = false, .kills = true, .kind = DamageType::ExplosiveTouch});
        };
        launch->AddMark(enemy, _iconPrefab, kill, _chargeUpTime);
    }

    float _chargeUpTime = 4.7f, _baseAffectRange = 3.5f;
    TemplateRef _iconPrefab;
};
DESCRIBE(NecromancerPool, _chargeUpTime, _baseAffectRange, _iconPrefab)

class NecromancerSkill
    : public CrowdSkill<OneItemSkill<DamageType::Necromancer, NecromancerSkillSet, NecromancerPool>> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(NecromancerSkill, _skillSets, item)

}  // namespace Orvale
