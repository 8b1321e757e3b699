// A ball of plague drops below the enemy who was hit. Whoever comes near is slow until it bursts, and burns
// after that.

#include <cmath>

#include "guns/gun_controller.h"
#include "skills/frame/burst.h"
#include "skills/frame/one_item_skill.h"

namespace Orvale {

using namespace engine;

struct PlagueChainSkillSet {
    DESCRIBED_RECORD()
    float affectRangeRate = 1, slowRate = 0.4f, explosionDamageRate = 5;
    bool isDamageZombieOverTime = true;
};
DESCRIBE(PlagueChainSkillSet, affectRangeRate, slowRate, explosionDamageRate, isDamageZombieOverTime)

class PlagueChainBall : public BurstWith<PlagueChainSkillSet> {
    DESCRIBED(Burst)
    void Prepare() override {
        constexpr float kBurst = 1.8f;  // times as far as it has slowed them
        delay = _chargeUpTime;
        catchReach = _baseAffectRange * set.affectRangeRate;
        reach = catchReach * kBurst;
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
    float _chargeUpTime = 2.6f, _baseAffectRange = 4.5f, _acidTime = 3, _acidDamageRate = 1.5f;
};
DESCRIBE(PlagueChainBall, _chargeUpTime, _baseAffectRange, _acidTime, _acidDamageRate)

class PlagueChainSkill : public OneItemSkill<DamageType::PlagueChain, PlagueChainSkillSet, PlagueChainBall> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(PlagueChainSkill, _skillSets, item)

}  // namespace Orvale
