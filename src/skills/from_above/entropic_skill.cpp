// Bolts strike one after another near the enemy who was hit. From everybody whom a bolt strikes, an arc leaps
// to a neighbour. With the third skill set (see SkillFamily), all these enemies then carry a mark. It
// explodes when its enemy dies, or after the last bolt.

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

// Damage values are multiples of the damage of the hit that triggered the skill.
struct EntropicSkillSet {
    DESCRIBED_RECORD()
    int amount = 15;  // bolts
    float sizeMul = 1.2f;
    float rangeSpawn = 5;                    // metres around the enemy who was hit, where bolts may strike
    float range = 1, damageMultiplier = 12;  // a bolt's reach in metres, and its damage
    int amountSpread = 1;                    // arcs from each enemy whom a bolt strikes
    float rangeSpread = 2, damageSpreadMultiplier = 3;  // an arc's reach in metres, and its damage
    // The values of a mark's explosion, in metres and seconds. If the damage is 0, there are no marks.
    float explodeDamageMultiplier = 30, explodeRange = 5, stunTime = 4;
};
DESCRIBE(EntropicSkillSet, amount, sizeMul, rangeSpawn, range, damageMultiplier, amountSpread, rangeSpread,
         damageSpreadMultiplier, explodeDamageMultiplier, explodeRange, stunTime)

// A mark that stays on its enemy. Other classes that derive from RidingMark put it on the chest. An
// EntropicMark floats above the head, where a crowd doesn't hide it. `turn` looks from the enemy to the
// player.
class EntropicMark : public RidingMark {
    DESCRIBED(RidingMark)
    Vec3 Seat(ZombieBase& enemy, const Rotation& turn) const override {
        constexpr float kAbove = 1, kAhead = 0.5f;  // metres
        const float size = enemy.Object().LocalScale().z;
        return enemy.HeadPosition() + Vec3::Up() * (kAbove + enemy.traits->headMark * size) +
               turn.Forward() * (kAhead * size);
    }
};
DESCRIBE(EntropicMark)

// The explosion of a mark. It gathers for a moment before it strikes.
class EntropicExplosion : public BurstWith<EntropicSkillSet> {
    DESCRIBED(Burst)
    void Prepare() override {
        reach = set.explodeRange;
        factor = set.explodeDamageMultiplier;
        blastSize = set.sizeMul;
    }
    Routine<> Appear() override {
        co_await Seconds(appears);
        co_await NextBlast();  // when many marks end at once, they explode one after another
    }
    void StrikeDone(ZombieBase& enemy) override {
        launch->Hold(enemy, {.kind = Hold::Stun, .seconds = set.stunTime, .inRealTime = true});
    }
};
DESCRIBE(EntropicExplosion)

// A bolt.
class EntropicItem : public SkillItemWith<EntropicSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kLands = 0.125f, kStays = 3;  // seconds before and after the strike
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        co_await Seconds(kLands);
        for (const auto& enemy : Targets::InDisc(Position(), set.range)) {
            MarkZombie(*enemy);  // before the hit, because a dead enemy gets no mark
            Hit(*enemy, set.damageMultiplier);
            SpreadZombie(*enemy);
        }
        shakeCameraData.Play(launch->Gun());
        co_await Seconds(kStays);
        co_await Vanish(Object());
    }

    void MarkZombie(ZombieBase& enemy) const {
        if (set.explodeDamageMultiplier <= 0) return;
        // The function that Mark gets is called when the mark bursts.
        launch->Mark(enemy, _markPrefab,
                     [by = launch, explosion = _efxExplose, set = set](Vec3 at, ZombieBase*) {
                         by->Spawn<EntropicExplosion>(explosion, at, set);
                     });
    }

    // Sends the arcs from an enemy to his neighbours. With more arcs than neighbours, some are struck again.
    void SpreadZombie(ZombieBase& enemy) const {
        auto neighbours = Targets::InDisc(enemy.Position(), set.rangeSpread);
        std::erase(neighbours, &enemy);
        if (neighbours.empty()) return;
        for (int i = 0; i < set.amountSpread; ++i) {
            ZombieBase& next = *neighbours[static_cast<std::size_t>(i) % neighbours.size()];
            Hit(next, set.damageSpreadMultiplier);
            MarkZombie(next);  // does nothing if the arc has killed him
            // The arc goes from head to head.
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
        launch->claims.Clear();  // bolts may strike the enemies of the last storm again
        StartRoutine(SpawnSkillItem(hit.zombie, currentSkillSet));
    }

    Routine<> SpawnSkillItem(ZombieHandle hit, EntropicSkillSet set) {
        constexpr float kStormHeight = 7;  // metres from the ground to the effect that announces the bolts
        constexpr float kBetweenBolts = 0.5f, kAfterLast = 1.5f;  // seconds
        LastPlace centre(hit);
        const Vec3 stormPlace = Targets::StandingPoint(centre.Get()) + Vec3::Up() * kStormHeight;
        Effect::Play(_skillIndicatorPrefab, stormPlace)->SetSize(set.sizeMul);
        // Each bolt chooses an enemy at whom no bolt has struck yet, as long as there is one.
        for (int i = 0; i < set.amount; ++i) {
            const Vec3 place = centre.Get();
            if (const auto next = launch->claims.NextOrFirst(Targets::InDisc(place, set.rangeSpawn), place))
                launch->Spawn<EntropicItem>(_skillItem, Targets::StandingPoint(next->Position()), set);
            co_await Seconds(kBetweenBolts);
        }
        co_await Seconds(kAfterLast);
        launch->EndMarks();  // lets all marks explode
    }

    TemplateRef _skillItem, _skillIndicatorPrefab;
};
DESCRIBE(EntropicSkill, _skillSets, _skillItem, _skillIndicatorPrefab)

}  // namespace Orvale
