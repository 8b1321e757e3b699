// A ball of plague lies below the enemy who was hit. Whoever comes near it is slow until it bursts. The burst
// reaches farther, and acid then eats away at everybody whom it has hit.

#include <cmath>

#include "guns/gun_controller.h"
#include "skills/frame/burst.h"
#include "skills/frame/one_item_skill.h"

namespace Orvale {

using namespace engine;

struct PlagueChainSkillSet {
    DESCRIBED_RECORD()
    float affectRangeRate = 1;           // times the ball's usual size and reach
    float slowRate = 0.4f;               // what is left of an enemy's speed
    float explosionDamageRate = 5;       // times the gun's damage
    bool isDamageZombieOverTime = true;  // whether there is acid
};
DESCRIBE(PlagueChainSkillSet, affectRangeRate, slowRate, explosionDamageRate, isDamageZombieOverTime)

class PlagueChainBall : public BurstWith<PlagueChainSkillSet> {
    DESCRIBED(Burst)
    // Sets values of Burst.
    void Prepare() override {
        constexpr float kBurstReach = 1.8f;  // times the distance within which the ball slows enemies
        delay = _chargeUpTime;
        catchReach = _baseAffectRange * set.affectRangeRate;
        reach = catchReach * kBurstReach;
        factor = set.explosionDamageRate;
        blow.withGunDamage = blow.rounds = true;
        whileCaught = {.kind = Hold::Slow, .strength = set.slowRate, .look = "Corroded"};
        Object().SetLocalScale(Vec3::One() * set.affectRangeRate);
    }
    void StrikeDone(ZombieBase& enemy) override {
        if (set.isDamageZombieOverTime)
            launch->Hold(enemy, {.kind = Hold::Burn,
                                 .seconds = _acidTime,
                                 .strength = std::trunc(launch->Gun().damage * _acidDamageRate),
                                 .look = "Corroded"});
    }
    float _chargeUpTime = 2.6f;     // seconds until the ball bursts
    float _baseAffectRange = 4.5f;  // metres within which the ball slows enemies
    float _acidTime = 3;            // seconds that the acid burns
    float _acidDamageRate = 1.5f;   // times the gun's damage
};
DESCRIBE(PlagueChainBall, _chargeUpTime, _baseAffectRange, _acidTime, _acidDamageRate)

class PlagueChainSkill : public OneItemSkill<DamageType::PlagueChain, PlagueChainSkillSet, PlagueChainBall> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(PlagueChainSkill, _skillSets, item)

}  // namespace Orvale
