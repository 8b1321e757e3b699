// The skill has three parts. The first skill set (see SkillFamily) has only the first part, the second has
// two, and the third has all:
// 1. A star falls on the enemy who was hit, and leaves a zone that sets enemies on fire.
// 2. Five small stars rise around that place. They hurt nobody.
// 3. When the small stars go, a big star appears. It hovers, shoots at many enemies at once, and drops on
// them.

#include <set>

#include "core/util/geometry.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "skills/frame/burns.h"
#include "skills/frame/homing_bullet.h"
#include "skills/frame/hoverer.h"
#include "skills/frame/skill_family.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// Damage values are multiples of the damage of the hit that triggered the skill.
struct CosmicRaySkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1.75f;
    float slowTime = 5;                    // seconds that the zone stays, and that an enemy burns and is slow
    float slowMultiplier = 0.7f;           // the part of his speed that a burning enemy keeps
    float attackDuration = 0.6f;           // seconds from one tick of the fire to the next
    float burningDamageMultiplier = 2.5f;  // damage a second
    bool isUltimate = true;                // whether the big star comes
    float reachGroundDamageMultiplier = 10;  // the falling star's damage; 0: no damage
    float reachGroundRange = 7;              // metres
};
DESCRIBE(CosmicRaySkillSet, sizeMul, slowTime, slowMultiplier, attackDuration, burningDamageMultiplier,
         isUltimate, reachGroundDamageMultiplier, reachGroundRange)

// The values of the big star.
struct CosmicRaySet3SkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1.5f;
    float attackRange = 7;        // metres
    float attackDuration = 0.4f;  // seconds from one volley to the next
    float attackTime = 3;         // seconds until the star drops
    float damageMultiplier = 12;  // a bullet's damage
    float moveTime = 1;           // seconds that the star takes to drop
    // The drop's damage, and its reach in metres
    float reachGroundDamageMultiplier = 10, reachGroundRange = 5;
};
DESCRIBE(CosmicRaySet3SkillSet, sizeMul, attackRange, attackDuration, attackTime, damageMultiplier, moveTime,
         reachGroundDamageMultiplier, reachGroundRange)

// The first star, and the zone that it leaves.
class CosmicRaySet1Item : public SkillItemWith<CosmicRaySkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kFalls = 0.5f;  // seconds; the effect of the template shows the fall
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        zone->SetActive(false);
        co_await Seconds(kFalls);
        if (set.reachGroundDamageMultiplier > 0) {
            Effect::Play(_efxExplose, Position())->SetSize(set.sizeMul);
            Hit(Targets::InDisc(Position(), set.reachGroundRange), set.reachGroundDamageMultiplier);
            shakeCameraDataFinal.Play(launch->Gun());
        }
        zone->SetActive(true);
        Contacts touched;
        for (float age = 0; age < set.slowTime; age += Time::Delta()) {
            for (const auto& enemy : touched.New(Targets::InDisc(Position(), toxicRange))) {
                Burns::Begin(*enemy,
                             {.seconds = set.slowTime,
                              .factor = set.burningDamageMultiplier,
                              .every = set.attackDuration,
                              .showsEach = 1,  // each tick shows its damage number
                              .look = "Starlit",
                              .slow = set.slowMultiplier,
                              .touch = bodyHitImpactEfx},
                             launch);
            }
            co_await NextFrame();
        }
        co_await Vanish(Object());
    }

    float toxicRange = 3;  // metres; the reach of the zone
    Ref<SceneObject> zone;
    TemplateRef _efxExplose, bodyHitImpactEfx;
    ShakeCameraData shakeCameraDataFinal;
};
DESCRIBE(CosmicRaySet1Item, toxicRange, zone, _efxExplose, bodyHitImpactEfx, shakeCameraDataFinal)

// One of the five small stars. It is only seen, and hurts nobody.
class CosmicRaySet2Item : public SkillItem {
    DESCRIBED(SkillItem)
public:
    static constexpr float attackTime = 4;  // not of an attack: the seconds that the star stays

private:
    Routine<> Live() override {
        co_await Seconds(attackTime);
        co_await Vanish(Object());
    }
};
DESCRIBE(CosmicRaySet2Item)

// A bullet of the big star. It does nothing that other homing bullets don't do.
class CosmicRayBulletItem : public HomingBullet {
    DESCRIBED(HomingBullet)
};
DESCRIBE(CosmicRayBulletItem)

// The big star. It shoots at up to five enemies at a time, and at nobody twice.
class CosmicRaySet3Item : public Hoverer<CosmicRaySet3SkillSet> {
    DESCRIBED(SkillItem)
    void Shoot() override {
        constexpr std::size_t kAtOnce = 5;
        auto near = Targets::InDisc(Position(), set.attackRange);
        std::erase_if(near, [this](const auto& enemy) { return _beHitZombies.contains(enemy); });
        std::ranges::stable_sort(
            near, {}, [this](const auto& enemy) { return Distance(enemy->Position(), Position()); });
        near.resize(std::min(near.size(), kAtOnce));
        for (const auto& enemy : near) {
            _beHitZombies.insert(enemy);
            launch->Spawn<CosmicRayBulletItem>(bullet, _goView->Position(), ZombieHandle(enemy),
                                               set.damageMultiplier);
        }
    }
    void OnEnd() override { _beHitZombies.clear(); }

    std::set<ZombieHandle> _beHitZombies;  // the enemies at whom the star has already shot
};
DESCRIBE(CosmicRaySet3Item, _goView, bullet, _reachEfx, shakeCameraData)

class CosmicRaySkill : public SkillFamily<DamageType::CosmicRay, CosmicRaySkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        constexpr float kNear = 5;  // metres
        Vec3 place = hit.zombie->Position();
        // If the first star would hurt nobody, it doesn't fall. The other stars come all the same.
        const bool wouldHurtSomebody = !Targets::InDisc(place, kNear).empty();
        if (wouldHurtSomebody) {
            place = Targets::StandingPoint(place);
            launch->Spawn<CosmicRaySet1Item>(_skillSet1Item, place, currentSkillSet);
        }
        // Tier 0 is the first skill set, which has no further stars.
        if (Tier() > 0) StartRoutine(RunSpawnMini(place, currentSkillSet.isUltimate));
    }

    // Sends the small stars, and then the big one.
    Routine<> RunSpawnMini(Vec3 centre, bool isUltimate) {
        constexpr float kLater = 0.5f;   // seconds after the first star
        constexpr float kRadius = 5.5f;  // metres
        constexpr int kStars = 5;
        co_await Seconds(kLater);
        for (const Vec3 point : DUtil::GenerateCirclePoints(centre, kStars, kRadius))
            launch->Spawn<CosmicRaySet2Item>(_skillSet2Item, point);
        co_await Seconds(CosmicRaySet2Item::attackTime);
        if (isUltimate) launch->Spawn<CosmicRaySet3Item>(_skillSet3Item, centre, _set3SkillSet);
    }

    CosmicRaySet3SkillSet _set3SkillSet;
    TemplateRef _skillSet1Item, _skillSet2Item, _skillSet3Item;
};
DESCRIBE(CosmicRaySkill, _skillSets, _set3SkillSet, _skillSet1Item, _skillSet2Item, _skillSet3Item)

}  // namespace Orvale
