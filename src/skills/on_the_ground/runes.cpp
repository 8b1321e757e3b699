// Newer skills that burst where the hit enemy stands. Values such as `reach` and `delay` belong to Burst.
//
// Each of them is a CrowdSkill: it only starts at a boss, or if another enemy is near the one who was hit.
//
// Some values of the records here change nothing (`isCharge5Time`, `haveRadiationRing`, `isUsingBetterFX`,
// `useRedFX`). They are for variants of the effects that this game doesn't have.

#include "engine/core/time.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/burst.h"
#include "skills/frame/one_item_skill.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// ---- A rune that stuns the enemies around it. For some seconds after that, their blows are weaker

struct ArcaneDetonationSkillSet {
    DESCRIBED_RECORD()
    float damageMultiplier = 4;  // times the gun's damage
    float explodeDelay = 1.5f;   // seconds until the rune bursts
    bool isCharge5Time = false;
    float rangeMultiplier = 1;            // times the usual reach and size
    float stunTime = 2;                   // seconds
    bool isDecreaseZombieDamage = false;  // whether enemies strike less hard afterwards
};
DESCRIBE(ArcaneDetonationSkillSet, damageMultiplier, explodeDelay, isCharge5Time, rangeMultiplier, stunTime,
         isDecreaseZombieDamage)

class ArcaneDetonation : public BurstWith<ArcaneDetonationSkillSet> {
    DESCRIBED(Burst)
    void Prepare() override {
        delay = set.explodeDelay;
        reach = _baseRange * set.rangeMultiplier;
        blastSize = set.rangeMultiplier;
        factor = set.damageMultiplier;
        blow.withGunDamage = true;
        Object().SetLocalScale(Vec3::One() * set.rangeMultiplier);
    }
    void StrikeDone(ZombieBase& enemy) override {
        launch->Hold(enemy, {.kind = Hold::Stun, .seconds = set.stunTime});
        if (set.isDecreaseZombieDamage)
            launch->Hold(enemy, {.kind = Hold::Weaken,
                                 .seconds = set.stunTime + _decreaseZombieDmgTime,
                                 .strength = kBlowsLeft,
                                 .look = "Shocked"});
    }
    static constexpr double kBlowsLeft = 0.5;  // what is left of the damage of an enemy's blows
    float _baseRange = 3.5f;                   // metres
    float _decreaseZombieDmgTime = 5;          // seconds after the stun
};
DESCRIBE(ArcaneDetonation, _baseRange, _decreaseZombieDmgTime)

class ArcaneDetonationSkill
    : public CrowdSkill<
          OneItemSkill<DamageType::ArcaneDetonation, ArcaneDetonationSkillSet, ArcaneDetonation>> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(ArcaneDetonationSkill, _skillSets, item)

// ---- A ball of water that slows whoever comes near, and then bursts

struct ArcticGlacierSkillSet {
    DESCRIBED_RECORD()
    float affectRangeRate = 1;      // times the usual reach and size
    float slowRate = 0.4f;          // what is left of an enemy's speed
    float explosionDamageRate = 5;  // times the gun's damage
    // isDamageZombieOverTime: whether the burst sets enemies on fire
    bool isDamageZombieOverTime = false, isUsingBetterFX = false;
};
DESCRIBE(ArcticGlacierSkillSet, affectRangeRate, slowRate, explosionDamageRate, isDamageZombieOverTime,
         isUsingBetterFX)

class ArcticGlacier : public BurstWith<ArcticGlacierSkillSet> {
    DESCRIBED(Burst)
    void Prepare() override {
        delay = _chargeUpTime;
        reach = catchReach = _baseAffectRange * set.affectRangeRate;
        factor = set.explosionDamageRate;
        blow.withGunDamage = blow.rounds = true;
        whileCaught = {.kind = Hold::Slow, .strength = set.slowRate, .look = "Frozen"};
        Object().SetLocalScale(Vec3::One() * set.affectRangeRate);
    }
    void StrikeDone(ZombieBase& enemy) override {
        if (set.isDamageZombieOverTime)
            launch->Hold(enemy, {.kind = Hold::Burn, .seconds = 3, .strength = launch->Gun().damage});
    }
    float _chargeUpTime = 3;     // seconds until the ball bursts
    float _baseAffectRange = 2;  // metres
};
DESCRIBE(ArcticGlacier, _chargeUpTime, _baseAffectRange)

class ArcticGlacierSkill
    : public CrowdSkill<OneItemSkill<DamageType::ArcticGlacier, ArcticGlacierSkillSet, ArcticGlacier>> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(ArcticGlacierSkill, _skillSets, item)

// ---- A bomb whose column of fire also reaches enemies high above it. It shakes the camera twice

struct AtomicStrikeSkillSet {
    DESCRIBED_RECORD()
    float damageMultiplier = 5;  // times the damage of the hit that set the skill off
    float rangeMultiplier = 1;   // times the column's usual radius and height
    bool haveRadiationRing = false;
    float zombieStunTime = 2;  // seconds
    bool burnZombie = false;   // whether the burst sets enemies on fire
};
DESCRIBE(AtomicStrikeSkillSet, damageMultiplier, rangeMultiplier, haveRadiationRing, zombieStunTime,
         burnZombie)

class AtomicStrikeExplosion : public BurstWith<AtomicStrikeSkillSet> {
    DESCRIBED(Burst)
    void Prepare() override {
        form = Form::Column;
        reach = _baseRange * set.rangeMultiplier;
        height = _baseHeight * set.rangeMultiplier;
        factor = set.damageMultiplier;
        blastSize = set.rangeMultiplier;
    }
    void StrikeDone(ZombieBase& enemy) override {
        launch->Hold(enemy, {.kind = Hold::Stun, .seconds = set.zombieStunTime});
        if (set.burnZombie)
            launch->Hold(enemy, {.kind = Hold::Burn, .seconds = 3, .strength = launch->damage});
    }
    Routine<> Remain() override {
        constexpr float kOverlap = 0.4f;  // seconds before the first shake's end, when the second one begins
        co_await Seconds(std::max(0.0f, shake.shakeDuration - kOverlap));
        afterMathShakeCameraData.Play(launch->Gun());
        co_await Seconds(after);
    }
    float _baseRange = 3, _baseHeight = 12;    // metres
    ShakeCameraData afterMathShakeCameraData;  // the second shake
};
DESCRIBE(AtomicStrikeExplosion, _baseRange, _baseHeight, afterMathShakeCameraData)

class AtomicStrikeSkill
    : public CrowdSkill<OneItemSkill<DamageType::AtomicStrike, AtomicStrikeSkillSet, AtomicStrikeExplosion>> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(AtomicStrikeSkill, _skillSets, item)

// ---- A field that grows in steps, holds everybody in it, and then bursts

struct GravitonSurgeSkillSet {
    DESCRIBED_RECORD()
    float explosionDamageMultiplier = 5;                    // times the gun's damage
    std::vector<float> increaseSizeTime{0.8f, 0.8f, 0.8f};  // seconds before each step
    float explodeDelay = 0.6f;                              // seconds after the last step
    bool isStun = true;                                     // whether the field holds enemies
    float sizeEfx = 1;  // how large the field looks; this doesn't change its reach
};
DESCRIBE(GravitonSurgeSkillSet, explosionDamageMultiplier, increaseSizeTime, explodeDelay, isStun, sizeEfx)

class GravitonSurge : public BurstWith<GravitonSurgeSkillSet> {
    DESCRIBED(Burst)
    void Prepare() override {
        reach = _baseRange;
        catchReach = set.isStun ? reach : 0;  // Burst stuns those whom it catches; 0: it catches nobody
        factor = set.explosionDamageMultiplier;
        blow.withGunDamage = true;
        delay = set.explodeDelay;
        for (const float seconds : set.increaseSizeTime) delay += seconds;
        StartRoutine(Grow());
    }
    Routine<> Grow() {
        Object().SetLocalScale(Vec3::One() * set.sizeEfx);
        for (const float seconds : set.increaseSizeTime) {
            co_await Seconds(seconds);
            reach += _baseRange * _increaseSizeMultiplier;
            if (set.isStun) catchReach = reach;
            blastSize = reach / _baseRange;
            Object().SetLocalScale(Vec3::One() * (set.sizeEfx * blastSize));
        }
    }
    float _baseRange = 2;                   // metres, before the first step
    float _increaseSizeMultiplier = 0.35f;  // each step adds this part of `_baseRange`
};
DESCRIBE(GravitonSurge, _baseRange, _increaseSizeMultiplier)

class GravitonSurgeSkill
    : public CrowdSkill<OneItemSkill<DamageType::GravitonSurge, GravitonSurgeSkillSet, GravitonSurge>> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(GravitonSurgeSkill, _skillSets, item)

// ---- A small sun that sinks to the ground, strikes whoever it touches, and leaves a fire

struct ApolloDescentSkillSet {
    DESCRIBED_RECORD()
    bool useRedFX = false;
    // Both rates are multiples of the damage of the hit that set the skill off.
    float fireBallDamageRate = 5, burningDamageRate = 1;
    float fireBallMaxScaleRate = 1;  // times its first size, the sun's size at the ground; at least 1
    bool isShakeCamera = true;
};
DESCRIBE(ApolloDescentSkillSet, useRedFX, fireBallDamageRate, burningDamageRate, fireBallMaxScaleRate,
         isShakeCamera)

class ApolloDescentFireBall : public SkillItemWith<ApolloDescentSkillSet> {
    DESCRIBED(SkillItem)
    static constexpr float kHeight = 6.5f;     // metres over the ground, where the sun appears
    static constexpr float kReachOfBlast = 2;  // metres: the radius of the blast's effect at size 1

    Routine<> Live() override {
        fire->SetActive(false);
        ball->SetActive(true);
        ball->SetLocalPosition({0, kHeight, 0});
        ball->SetLocalScale(Vec3::One());
        co_await Seconds(_appearTime);
        Contacts touched, burning;
        float range = _baseFireBallRange;
        for (float age = 0; age <= _descentTime; age += Time::Delta()) {
            const float share = age / _descentTime;
            const float size = Lerp(1.0f, std::max(1.0f, set.fireBallMaxScaleRate), share);
            range = _baseFireBallRange * size;
            ball->SetLocalScale(Vec3::One() * size);
            ball->SetLocalPosition({0, kHeight * (1 - share), 0});
            Hit(touched.New(Targets::InBall(ball->Position(), range)), set.fireBallDamageRate);
            co_await NextFrame();
        }
        ball->SetActive(false);
        fire->SetActive(true);
        Effect::Play(blast, Position())->SetSize(range / kReachOfBlast);
        if (set.isShakeCamera) shake.Play(launch->Gun());
        for (float age = 0; age <= _burningTime; age += Time::Delta()) {
            // An enemy burns until the fire on the ground goes out, also when he leaves it.
            for (const auto& enemy : burning.New(Targets::InBall(Position(), range * _burningRangeRate)))
                launch->Hold(*enemy, {.kind = Hold::Burn,
                                      .seconds = _burningTime - age,
                                      .strength = std::trunc(launch->damage * set.burningDamageRate)});
            co_await NextFrame();
        }
    }
    Ref<SceneObject> ball, fire;
    TemplateRef blast;
    float _baseFireBallRange = 2.2f;  // metres
    float _burningRangeRate = 1.1f;   // the fire's reach, as a multiple of the sun's
    float _appearTime = 0.6f, _descentTime = 1, _burningTime = 3;  // seconds
    ShakeCameraData shake;
};
DESCRIBE(ApolloDescentFireBall, ball, fire, blast, _baseFireBallRange, _burningRangeRate, _appearTime,
         _descentTime, _burningTime, shake)

class ApolloDescentSkill
    : public CrowdSkill<
          OneItemSkill<DamageType::ApolloDescent, ApolloDescentSkillSet, ApolloDescentFireBall>> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(ApolloDescentSkill, _skillSets, item)

}  // namespace Orvale
