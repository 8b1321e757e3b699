// Three flowers of porcelain fall, the first on whoever was hit. Each blooms and throws up who is close,
// sends out a wave that slows, and leaves a ball that draws in all around it until it bursts.

#include "core/util/geometry.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "skills/frame/rhythm.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct PorcelainSkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1;
    int amount = 3;
    float delayEachSkillSpawn = 0.5f;
    float rangeDamage = 2, damageMultiplier = 8;
    float shockwaveRange = 6, shockwaveDamageMultiplier = 3.5f;  // 0 metres: there is none
    float shockwaveSlowMultiplier = 0.5f, shockwaveSlowTime = 3;
    bool isUlti = true;  // the ball comes
    float ultiDamagePerUnitTime = 5, ultiThreshold = 5, ultiUnitTime = 0.6f;
    float ultiRange = 4, ultiExploseDamage = 30;
};
DESCRIBE(PorcelainSkillSet, sizeMul, amount, delayEachSkillSpawn, rangeDamage, damageMultiplier,
         shockwaveRange, shockwaveDamageMultiplier, shockwaveSlowMultiplier, shockwaveSlowTime, isUlti,
         ultiDamagePerUnitTime, ultiThreshold, ultiUnitTime, ultiRange, ultiExploseDamage)

class PorcelainItem : public SkillItemWith<PorcelainSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kFalls = 1.3f, kOpens = 0.1f, kWave = 1;  // seconds
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        flower->SetActive(true);
        ball->SetActive(false);
        co_await Seconds(kFalls + kOpens);
        Bloom();
        if (set.shockwaveRange > 0) {
            SendShockWave();
            co_await Seconds(kWave);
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

    // The last pulse comes as the ball ends.
    Routine<> GrowFlowerBall() {
        constexpr float kBursts = 0.5f;  // seconds
        constexpr float kStep = 0.9f;    // metres that it draws them in from one pulse to the next
        constexpr float kNear = 1;       // metres
        ball->SetActive(true);
        for (Rhythm pulse(set.ultiUnitTime, set.ultiThreshold); !pulse.IsOver(); co_await NextFrame()) {
            const auto inside = Targets::InDisc(Position(), set.ultiRange);
            for (; pulse.IsDue(); ++pulse)
                if (!pulse.IsFirst()) Pulse(inside);
            Holds::DrawIn(inside, Position(), kStep / set.ultiUnitTime, kNear);
        }
        Pulse(Targets::InDisc(Position(), set.ultiRange));
        ball->SetActive(false);
        Effect::Play(_fxSet3ExploseFlowerBall, Position());
        Hit(Targets::InDisc(Position(), set.ultiRange), set.ultiExploseDamage);
        co_await Seconds(kBursts);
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
        constexpr float kRadius = 6;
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
