// Three flowers of porcelain fall from the sky, the first on the enemy who was hit. Each flower
// 1. blooms, and throws everybody close to it into the air,
// 2. sends out a wave that slows enemies (from the second skill set on, see SkillFamily),
// 3. turns into a ball that draws enemies in, hurts them again and again, and bursts (with the third skill
// set).

#include "core/util/geometry.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "skills/frame/rhythm.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// Damage values are multiples of the damage of the hit that triggered the skill.
struct PorcelainSkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1;
    int amount = 3;                               // flowers
    float delayEachSkillSpawn = 0.5f;             // seconds from one flower to the next
    float rangeDamage = 2, damageMultiplier = 8;  // the bloom's reach in metres, and its damage
    float shockwaveRange = 6, shockwaveDamageMultiplier = 3.5f;  // a range of 0 means that there is no wave
    float shockwaveSlowMultiplier = 0.5f;         // the part of his speed that a slowed enemy keeps
    float shockwaveSlowTime = 3;                  // seconds
    bool isUlti = true;                           // whether the ball comes
    float ultiDamagePerUnitTime = 5;              // damage a second, not for each `ultiUnitTime`
    float ultiUnitTime = 0.6f;                    // seconds from one hit of the ball to the next
    float ultiThreshold = 5;                      // seconds until the ball bursts
    float ultiRange = 4, ultiExploseDamage = 30;  // metres; the damage of the ball's burst
};
DESCRIBE(PorcelainSkillSet, sizeMul, amount, delayEachSkillSpawn, rangeDamage, damageMultiplier,
         shockwaveRange, shockwaveDamageMultiplier, shockwaveSlowMultiplier, shockwaveSlowTime, isUlti,
         ultiDamagePerUnitTime, ultiThreshold, ultiUnitTime, ultiRange, ultiExploseDamage)

class PorcelainItem : public SkillItemWith<PorcelainSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kFalls = 1.3f, kOpens = 0.1f, kWaveLasts = 1;  // seconds
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        flower->SetActive(true);
        ball->SetActive(false);
        co_await Seconds(kFalls + kOpens);
        Bloom();
        if (set.shockwaveRange > 0) {
            SendShockWave();
            co_await Seconds(kWaveLasts);
        }
        flower->SetActive(false);
        if (set.isUlti) co_await GrowFlowerBall();
    }

    void Bloom() const {
        constexpr float kInTheAir = 4.5f;  // seconds
        Effect::Play(_fxSet1BloomTheFlower, Position());
        for (const auto& enemy : Targets::InDisc(Position(), set.rangeDamage)) {
            Hit(*enemy, set.damageMultiplier);
            launch->Hold(*enemy, {.kind = Hold::Toss, .seconds = kInTheAir});
        }
    }

    void SendShockWave() const {
        Effect::Play(_fxSet2ShockWave, Position());
        for (const auto& enemy : Targets::InDisc(Position(), set.shockwaveRange)) {
            Hit(*enemy, set.shockwaveDamageMultiplier);
            launch->Hold(*enemy, {.kind = Hold::Slow,
                                  .seconds = set.shockwaveSlowTime,
                                  .strength = set.shockwaveSlowMultiplier,
                                  .look = "Glazed"});
        }
    }

    // The first pulse comes after the first pause, and the last one just before the ball bursts.
    Routine<> GrowFlowerBall() {
        constexpr float kBurstLasts = 0.5f;  // seconds
        constexpr float kStep = 0.9f;  // metres by which the ball draws enemies in from one pulse to the next
        constexpr float kNearest = 1;  // metres; closer enemies are not drawn any further
        ball->SetActive(true);
        for (Rhythm pulse(set.ultiUnitTime, set.ultiThreshold); !pulse.IsOver(); co_await NextFrame()) {
            const auto inside = Targets::InDisc(Position(), set.ultiRange);
            for (; pulse.IsDue(); ++pulse)
                if (!pulse.IsFirst()) Pulse(inside);
            Holds::DrawIn(inside, Position(), kStep / set.ultiUnitTime, kNearest);
        }
        Pulse(Targets::InDisc(Position(), set.ultiRange));
        ball->SetActive(false);
        Effect::Play(_fxSet3ExploseFlowerBall, Position());
        Hit(Targets::InDisc(Position(), set.ultiRange), set.ultiExploseDamage);
        co_await Seconds(kBurstLasts);
    }

    void Pulse(const Targets::Zombies& inside) const {
        Hit(inside, set.ultiDamagePerUnitTime * set.ultiUnitTime);
    }

    Ref<SceneObject> flower, ball;
    TemplateRef _fxSet1BloomTheFlower, _fxSet2ShockWave, _fxSet3ExploseFlowerBall;
};
DESCRIBE(PorcelainItem, flower, ball, _fxSet1BloomTheFlower, _fxSet2ShockWave, _fxSet3ExploseFlowerBall)

class PorcelainSkill : public SkillFamily<DamageType::Porcelain, PorcelainSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        StartRoutine(SpawnSkillItem(hit.zombie->Position(), currentSkillSet));
    }

    Routine<> SpawnSkillItem(Vec3 centre, PorcelainSkillSet set) {
        constexpr float kRadius = 6;  // metres
        DUtil::Points places = DUtil::GenerateCirclePoints(centre, set.amount - 1, kRadius);
        places.insert(places.begin(), centre);
        for (const Vec3 place : places) {
            launch->Spawn<PorcelainItem>(_skillItem, place, set);
            co_await Seconds(set.delayEachSkillSpawn);
        }
    }
    TemplateRef _skillItem;
};
DESCRIBE(PorcelainSkill, _skillSets, _skillItem)

}  // namespace Orvale
