// Newer skills that burst where the hit enemy stands.

#include "engine/core/time.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/burst.h"
#include "skills/frame/one_item_skill.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// ---- A rune that stuns. Whoever wakes from that may strike only half as hard for a while

struct ArcaneDetonationSkillSet {
    DESCRIBED_RECORD()
    float damageMultiplier = 4, explodeDelay = 1.5f;
    bool isCharge5Time = false;
    float rangeMultiplier = 1, stunTime = 2;
    bool isDecreaseZombieDamage = false;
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
                                 .strength = 0.5,
                                 .look = "Shocked"});
    }
    float _baseRange = 3.5f, _decreaseZombieDmgTime = 5;
};
DESCRIBE(ArcaneDetonation, _baseRange, _decreaseZombieDmgTime)

class ArcaneDetonationSkill
    : public CrowdSkill<
          OneItemSkill<DamageType::ArcaneDetonation, ArcaneDetonationSkillSet, ArcaneDetonation>> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(ArcaneDetonationSkill, _skillSets, item)

// ---- A ball of water that slows whoever comes near

struct ArcticGlacierSkillSet {
    DESCRIBED_RECORD()
    float affectRangeRate = 1, slowRate = 0.4f, explosionDamageRate = 5;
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
    float _chargeUpTime = 3, _baseAffectRange = 2;
};
DESCRIBE(ArcticGlacier, _chargeUpTime, _baseAffectRange)

class ArcticGlacierSkill
    : public CrowdSkill<OneItemSkill<DamageType::ArcticGlacier, ArcticGlacierSkillSet, ArcticGlacier>> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(ArcticGlacierSkill, _skillSets, item)

// ---- A column of fire that reaches high

struct AtomicStrikeSkillSet {
    DESCRIBED_RECORD()
    float damageMultiplier = 5, rangeMultiplier = 1;
    bool haveRadiationRing = false;
    float zombieStunTime = 2;
    bool burnZombie = false;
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
        co_await Seconds(std::max(0.0f, shake.shakeDuration - 0.4f));
        afterMathShakeCameraData.Play(launch->Gun());
        co_await Seconds(after);
    }
    float _baseRange = 3, _baseHeight = 12;
    ShakeCameraData afterMathShakeCameraData;
};
DESCRIBE(AtomicStrikeExplosion, _baseRange, _baseHeight, afterMathShakeCameraData)

class AtomicStrikeSkill
    : public CrowdSkill<OneItemSkill<DamageType::AtomicStrike, AtomicStrikeSkillSet, AtomicStrikeExplosion>> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(AtomicStrikeSkill, _skillSets, item)

// ---- A field that grows in steps and holds all in it

struct GravitonSurgeSkillSet {
    DESCRIBED_RECORD()
    float explosionDamageMultiplier = 5;
    std::vector<float> increaseSizeTime{0.8f, 0.8f, 0.8f};  // seconds before each step
    float explodeDelay = 0.6f;
    bool isStun = true;
    float sizeEfx = 1;
};
DESCRIBE(GravitonSurgeSkillSet, explosionDamageMultiplier, increaseSizeTime, explodeDelay, isStun, sizeEfx)

class GravitonSurge : public BurstWith<GravitonSurgeSkillSet> {
    DESCRIBED(Burst)
    void Prepare() override {
        reach = _baseRange;
        catchReach = set.isStun ? reach : 0;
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
    float _baseRange = 2, _increaseSizeMultiplier = 0.35f;
};
DESCRIBE(GravitonSurge, _baseRange, _increaseSizeMultiplier)

class GravitonSurgeSkill
    : public CrowdSkill<OneItemSkill<DamageType::GravitonSurge, GravitonSurgeSkillSet, GravitonSurge>> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(GravitonSurgeSkill, _skillSets, item)

// ---- A sun that comes down and leaves a fire

struct ApolloDescentSkillSet {
    DESCRIBED_RECORD()
    bool useRedFX = false;
    float fireBallDamageRate = 5, burningDamageRate = 1, fireBallMaxScaleRate = 1;
    bool isShakeCamera = true;
};
DESCRIBE(ApolloDescentSkillSet, useRedFX, fireBallDamageRate, burningDamageRate, fireBallMaxScaleRate,
         isShakeCamera)

class ApolloDescentFireBall : public SkillItemWith<ApolloDescentSkillSet> {
    DESCRIBED(SkillItem)
    static constexpr float kHeight = 6.5f;  // metres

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
        Effect::Play(blast, Position())->SetSize(range / 2);
        if (set.isShakeCamera) shake.Play(launch->Gun());
        for (float age = 0; age <= _burningTime; age += Time::Delta()) {
            for (const auto& enemy : burning.New(Targets::InBall(Position(), range * _burningRangeRate)))
                launch->Hold(*enemy, {.kind = Hold::Burn,
                                      .seconds = _burningTime - age,
                                      .strength = std::trunc(launch->damage * set.burningDamageRate)});
            co_await NextFrame();
        }
    }
    Ref<SceneObject> ball, fire;
    TemplateRef blast;
    float _baseFireBallRange = 2.2f, _burningRangeRate = 1.1f;
    float _appearTime = 0.6f, _descentTime = 1, _burningTime = 3;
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
