// A pool opens below the enemy who was hit. Enemies who stand in it at that moment are slow, burn, and carry
// a clock above their heads. When the clocks run out, the pool bursts, and each clock kills its enemy if he
// has little health left.

#include <cmath>

#include "guns/gun_controller.h"
#include "skills/frame/burst.h"
#include "skills/frame/one_item_skill.h"

namespace Orvale {

using namespace engine;

struct NecromancerSkillSet {
    DESCRIBED_RECORD()
    float affectRangeRate = 1.2f;                          // times the pool's usual size
    float slowRate = 0.5f;                                 // what is left of an enemy's speed
    float explosionDamageRate = 1, acidDamageRate = 0.5f;  // times the gun's damage
    bool isDamageZombieOverTime = true, isSlow = true;
    bool isSkill30PercentHpRemain = true;  // whether there are clocks, which kill the weak
};
DESCRIBE(NecromancerSkillSet, affectRangeRate, slowRate, explosionDamageRate, acidDamageRate,
         isDamageZombieOverTime, isSlow, isSkill30PercentHpRemain)

class NecromancerPool : public BurstWith<NecromancerSkillSet> {
    DESCRIBED(Burst)
    // Sets values of Burst.
    void Prepare() override {
        delay = _chargeUpTime;
        reach = catchReach = _baseAffectRange * set.affectRangeRate;
        catchesOnce = true;  // whoever comes later is not slowed, and gets no clock
        factor = set.explosionDamageRate;
        blow.withGunDamage = blow.rounds = true;
        Object().SetLocalScale(Vec3::One() * set.affectRangeRate);
        shake.Play(launch->Gun());  // when the pool opens; Burst repeats this when the pool bursts
    }

    // Slows and burns the enemy, and puts the clock on him. When a new pool ends this one, its clocks still
    // run on, because they belong to the launch. The same is true of the fire, but not of the slowness.
    void Catch(ZombieBase& enemy) override {
        if (set.isSlow) Hold(enemy, {.kind = Hold::Slow, .strength = set.slowRate, .look = "Soulless"});
        if (set.isDamageZombieOverTime)
            launch->Hold(enemy, {.kind = Hold::Burn,
                                 .seconds = _chargeUpTime,
                                 .strength = std::trunc(launch->Gun().damage * set.acidDamageRate)});
        if (!set.isSkill30PercentHpRemain) return;
        const SkillLaunch::MarkEnds killIfWeak = [by = launch, rate = set.explosionDamageRate](
                                                     Vec3, ZombieBase* alive) {
            constexpr double kWeak = 0.3;  // the part of his full health below which he dies
            // It is intended that this damage has the type of another skill, ExplosiveTouch.
            if (alive && !alive->IsBoss() && alive->CurTotalHP() < kWeak * alive->TotalHP())
                by->Hit(*alive, rate,
                        {.rounds = true, .shows = false, .kills = true, .kind = DamageType::ExplosiveTouch});
        };
        launch->AddMark(enemy, _iconPrefab, killIfWeak, _chargeUpTime);
    }

    float _chargeUpTime = 4.7f;     // seconds until the pool bursts, and the clocks run out
    float _baseAffectRange = 3.5f;  // metres: the pool's usual radius
    TemplateRef _iconPrefab;        // the clock
};
DESCRIBE(NecromancerPool, _chargeUpTime, _baseAffectRange, _iconPrefab)

// As a CrowdSkill, this only starts at a boss, or if another enemy is near the one who was hit.
class NecromancerSkill
    : public CrowdSkill<OneItemSkill<DamageType::Necromancer, NecromancerSkillSet, NecromancerPool>> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(NecromancerSkill, _skillSets, item)

}  // namespace Orvale
