// A star falls on whoever was hit and leaves a zone that burns. Around it five smaller ones rise, which call
// a bigger one as they go: it hovers, shoots at many at once, and drops.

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

struct CosmicRaySkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1.75f;
    float slowTime = 5, slowMultiplier = 0.7f;  // the time is also that of the zone and of its burns
    float attackDuration = 0.6f, burningDamageMultiplier = 2.5f;
    bool isUltimate = true;  // the big star comes
    float reachGroundDamageMultiplier = 10, reachGroundRange = 7;
};
DESCRIBE(CosmicRaySkillSet, sizeMul, slowTime, slowMultiplier, attackDuration, burningDamageMultiplier,
         isUltimate, reachGroundDamageMultiplier, reachGroundRange)

struct CosmicRaySet3SkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1.5f;
    float attackRange = 7, attackDuration = 0.4f, attackTime = 3, damageMultiplier = 12;
    float moveTime = 1, reachGroundDamageMultiplier = 10, reachGroundRange = 5;
};
DESCRIBE(CosmicRaySet3SkillSet, sizeMul, attackRange, attackDuration, attackTime, damageMultiplier, moveTime,
         reachGroundDamageMultiplier, reachGroundRange)

class CosmicRaySet1Item : public SkillItemWith<CosmicRaySkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kFalls = 0.5f;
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
                              .shows = 1,
                              .look = "Starlit",
                              .slow = set.slowMultiplier,
                              .touch = bodyHitImpactEfx},
                             launch);
            }
            co_await NextFrame();
        }
        co_await Vanish(Object());
    }

    float toxicRange = 3;
    Ref<SceneObject> zone;
    TemplateRef _efxExplose, bodyHitImpactEfx;
    ShakeCameraData shakeCameraDataFinal;
};
DESCRIBE(CosmicRaySet1Item, toxicRange, zone, _efxExplose, bodyHitImpactEfx, shakeCameraDataFinal)

// One of the ring. It hurts nobody.
class CosmicRaySet2Item : public SkillItem {
    DESCRIBED(SkillItem)
public:
    static constexpr float attackTime = 4;

private:
    Routine<> Live() override {
        co_await Seconds(attackTime);
        co_await Vanish(Object());
    }
};
DESCRIBE(CosmicRaySet2Item)

class CosmicRayBulletItem : public HomingBullet {
    DESCRIBED(HomingBullet)
};
DESCRIBE(CosmicRayBulletItem)

// Shoots at up to five at a time, and at nobody twice.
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

    std::set<ZombieHandle> _beHitZombies;
};
DESCRIBE(CosmicRaySet3Item, _goView, bullet, _reachEfx, shakeCameraData)

class CosmicRaySkill : public SkillFamily<DamageType::CosmicRay, CosmicRaySkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        constexpr float kNear = 5;
        Vec3 place = hit.zombie->Position();
        if (!Targets::InDisc(place, kNear).empty()) {
            place = Targets::GroundPoint(place);
            launch->Spawn<CosmicRaySet1Item>(_skillSet1Item, place, currentSkillSet);
        }
        if (Tier() > 0) StartRoutine(RunSpawnMini(place, currentSkillSet.isUltimate));
    }

    Routine<> RunSpawnMini(Vec3 centre, bool isUltimate) {
        constexpr float kLater = 0.5f, kRadius = 5.5f;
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
