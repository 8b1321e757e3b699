// Bolts strike one after another around the enemy who was hit. From each of their victims an arc leaps to a
// neighbour, and all of them carry a mark. What carries one bursts when it dies, or with the last bolt.

#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "skills/frame/burst.h"
#include "skills/frame/riding_mark.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/vanish.h"
#include "zombies/body/zombie_utils.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

struct EntropicSkillSet {
    DESCRIBED_RECORD()
    int amount = 15;
    float sizeMul = 1.2f;
    float rangeSpawn = 5, range = 1, damageMultiplier = 12;
    int amountSpread = 1;  // arcs from each victim
    float rangeSpread = 2, damageSpreadMultiplier = 3;
    float explodeDamageMultiplier = 30, explodeRange = 5, stunTime = 4;  // of a mark; 0: there are none
};
DESCRIBE(EntropicSkillSet, amount, sizeMul, rangeSpawn, range, damageMultiplier, amountSpread, rangeSpread,
         damageSpreadMultiplier, explodeDamageMultiplier, explodeRange, stunTime)

// Sits over the head, where a crowd does not hide it.
class EntropicMark : public RidingMark {
    DESCRIBED(RidingMark)
    Vec3 Seat(ZombieBase& enemy, const Rotation& turn) const override {
        const float size = enemy.Object().LocalScale().z;
        return enemy.HeadPosition() + Vec3::Up() * (1 + enemy.traits->headMark * size) +
               turn.Forward() * (0.5f * size);
    }
};
DESCRIBE(EntropicMark)

// What a mark leaves behind gathers for a moment before it strikes.
class EntropicExplosion : public BurstWith<EntropicSkillSet> {
    DESCRIBED(Burst)
    void Prepare() override {
        reach = set.explodeRange;
        factor = set.explodeDamageMultiplier;
        blastSize = set.sizeMul;
    }
    Routine<> Appear() override {
        co_await Seconds(appears);
        co_await NextBlast();
    }
    void StrikeDone(ZombieBase& enemy) override {
        launch->Hold(enemy, {.seconds = set.stunTime, .inRealTime = true});
    }
};
DESCRIBE(EntropicExplosion)

class EntropicItem : public SkillItemWith<EntropicSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kLands = 0.125f, kStays = 3;
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        co_await Seconds(kLands);
        for (const auto& enemy : Targets::InDisc(Position(), set.range)) {
            MarkZombie(*enemy);
            Hit(*enemy, set.damageMultiplier);
            SpreadZombie(*enemy);
        }
        shakeCameraData.Play(launch->Gun());
        co_await Seconds(kStays);
        co_await Vanish(Object());
    }

    void MarkZombie(ZombieBase& enemy) const {
        if (set.explodeDamageMultiplier <= 0) return;
        launch->Mark(enemy, _markPrefab,
                     [by = launch, explosion = _efxExplose, set = set](Vec3 at, ZombieBase*) {
                         by->Spawn<EntropicExplosion>(explosion, at, set);
                     });
    }

    void SpreadZombie(ZombieBase& enemy) const {
        auto near = Targets::InDisc(enemy.Position(), set.rangeSpread);
        std::erase(near, &enemy);
        if (near.empty()) return;
        for (int i = 0; i < set.amountSpread; ++i) {
            ZombieBase& next = *near[static_cast<std::size_t>(i) % near.size()];
            Hit(next, set.damageSpreadMultiplier);
            MarkZombie(next);
            Effect::Play(_lighttingEffect, ZombieUtils::GetTranformOnZombie(enemy)->Position())
                ->SetEnd(ZombieUtils::GetTranformOnZombie(next)->Position());
        }
    }

    TemplateRef _markPrefab, _efxExplose, _lighttingEffect;
    ShakeCameraData shakeCameraData;
};
DESCRIBE(EntropicItem, _markPrefab, _efxExplose, _lighttingEffect, shakeCameraData)

class EntropicSkill : public SkillFamily<DamageType::Entropic, EntropicSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        launch->claims.Clear();
        StartRoutine(SpawnSkillItem(hit.zombie, currentSkillSet));
    }

    Routine<> SpawnSkillItem(ZombieHandle hit, EntropicSkillSet set) {
        constexpr float kHigh = 7, kBetween = 0.5f, kAfterTheLast = 1.5f;
        LastPlace centre(hit);
        Effect::Play(_skillIndicatorPrefab, Targets::GroundPoint(centre.Get()) + Vec3::Up() * kHigh)
            ->SetSize(set.sizeMul);
        for (int i = 0; i < set.amount; ++i) {
            const Vec3 place = centre.Get();
            if (const auto next = launch->claims.NextOrFirst(Targets::InDisc(place, set.rangeSpawn), place))
                launch->Spawn<EntropicItem>(_skillItem, Targets::GroundPoint(next->Position()), set);
            co_await Seconds(kBetween);
        }
        co_await Seconds(kAfterTheLast);
        launch->EndMarks();
    }

    TemplateRef _skillItem, _skillIndicatorPrefab;
};
DESCRIBE(EntropicSkill, _skillSets, _skillItem, _skillIndicatorPrefab)

}  // namespace Orvale
