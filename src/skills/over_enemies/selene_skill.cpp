// A moon hangs over the place where an enemy was hit, and shoots at the enemies around. Then it drops on
// them, and bursts. Three small moons hop out of it. They draw in and hurt the enemies nearby, and then
// burst, too.
//
// The base class Hoverer lets the moon shoot and drop. For this, Hoverer reads some values of SeleneSkillSet.

#include "core/util/geometry.h"
#include "engine/core/time.h"
#include "skills/frame/homing_bullet.h"
#include "skills/frame/hoverer.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/throws.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// Values of the large moon. All damage values are multiples of the damage of the hit that set the skill off.
struct SeleneSkillSet {
    DESCRIBED_RECORD()
    int amount = 1;  // moons
    float sizeMul = 1.5f;

    // ---- While the moon shoots
    float attackRange = 5;           // metres
    float attackDuration = 0.2625f;  // seconds from one shot to the next
    float attackTime = 5;            // seconds until the moon drops
    float damageMultiplier = 2.5f;   // damage of a shot

    // ---- As it drops
    float moveTime = 1;                                            // seconds
    float reachGroundDamageMultiplier = 18, reachGroundRange = 7;  // a damage of 0: the moon doesn't drop
    float slowTime = 3, slowMultiplier = 0.5f;                     // seconds, and what is left of the speed

    // ---- As it bursts
    float explodeDamageMultiplier = 18, explodeRange = 7;  // a damage of 0: the moon doesn't burst
};
DESCRIBE(SeleneSkillSet, amount, sizeMul, attackRange, attackDuration, attackTime, damageMultiplier, moveTime,
         reachGroundDamageMultiplier, reachGroundRange, slowTime, slowMultiplier, explodeDamageMultiplier,
         explodeRange)

// Values of the small moons
struct SeleneMiniSkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1;
    float attackDuration = 0.6f;    // seconds from one loss of health to the next
    float attackTime = 3;           // seconds until the small moon bursts
    float damageMultiplier = 2.5f;  // damage in each second
    float explodeDamageMultiplier = 10;
};
DESCRIBE(SeleneMiniSkillSet, sizeMul, attackDuration, attackTime, damageMultiplier, explodeDamageMultiplier)

// A shot of the large moon
class SeleneBulletItem : public HomingBullet {
    DESCRIBED(HomingBullet)
};
DESCRIBE(SeleneBulletItem)

// A small moon
class SeleneMiniItem : public SkillItemWith<SeleneMiniSkillSet> {
    DESCRIBED(SkillItem)
public:
    void Init(const SeleneMiniSkillSet& record, Vec3 to) {
        SkillItemWith::Init(record);
        _destination = to;
    }

private:
    Routine<> Live() override {
        constexpr float kUntilHop = 0.125f, kAfterLanding = 0.25f;  // seconds
        constexpr float kPull = 2;                                  // metres a second
        constexpr float kNearest = 1;                               // metres: nobody is drawn in closer
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        _goView->SetLocalScale(Vec3::One());  // a moon from the pool has been shrunk by Vanish
        co_await Seconds(kUntilHop);
        co_await Throws::Fly(Object(), *_goView, {.to = _destination, .degrees = 0});
        Effect::Play(_reachEfx, Position());
        co_await Seconds(kAfterLanding);
        for (Rhythm tick(set.attackDuration, set.attackTime); !tick.IsOver(); co_await NextFrame()) {
            const auto touched = Targets::InDisc(Position(), touches);
            Holds::DrawIn(touched, Position(), kPull, kNearest);
            for (; tick.IsDue(); ++tick)
                Hit(touched, set.attackDuration * set.damageMultiplier, {.shows = tick.IsEach(2)});
        }
        Explode();
        co_await Vanish(*_goView, /*seconds=*/0.05f);
    }

    void Explode() const {
        Effect::Play(_explodeEfx, Position());
        const auto touched = Targets::InDisc(Position(), touches);
        for (std::size_t i = 0; i < touched.size(); ++i)
            Hit(*touched[i], set.explodeDamageMultiplier, {.shows = ShowsNumber(i, touched.size())});
        shakeCameraData.Play(launch->Gun());
    }

    Vec3 _destination;
    float touches = 3;  // metres within which the small moon hurts enemies
    Ref<SceneObject> _goView;
    TemplateRef _reachEfx, _explodeEfx;
    ShakeCameraData shakeCameraData;
};
DESCRIBE(SeleneMiniItem, touches, _goView, _reachEfx, _explodeEfx, shakeCameraData)

// The large moon
class SeleneItem : public Hoverer<SeleneSkillSet> {
    DESCRIBED(SkillItem)
    // Shoots at an enemy at whom the moon has not shot yet. If there is none, this chooses a boss again, or a
    // random enemy if there is no boss.
    void Shoot() override {
        const Vec3 place = Position();
        if (const auto next = _beHitZombies.NextOrRandom(Targets::InDisc(place, set.attackRange), place))
            launch->Spawn<SeleneBulletItem>(bullet, _goView->Position(), ZombieHandle(next),
                                            set.damageMultiplier);
    }
    // Called for each enemy whom the drop reaches
    void DropOn(ZombieBase& enemy) override {
        launch->Hold(enemy, {.kind = Hold::Slow, .seconds = set.slowTime, .strength = set.slowMultiplier});
    }
    Routine<> AfterDrop() override {
        constexpr float kUntilBurst = 1.5f;    // seconds
        constexpr float kToSmallMoons = 5.5f;  // metres
        constexpr int kSmallMoons = 3;
        if (set.explodeDamageMultiplier <= 0) co_return;
        co_await Seconds(kUntilBurst);
        Effect::Play(_efxExplose, Position())->SetSize(set.sizeMul);
        StrikeAround(set.explodeRange, set.explodeDamageMultiplier);
        for (const Vec3 point : DUtil::GenerateCirclePoints(Position(), kSmallMoons, kToSmallMoons))
            launch->Spawn<SeleneMiniItem>(_miniItem, Position(), _miniSkillSet, point);
    }
    void OnEnd() override { _beHitZombies.Clear(); }

    Claims _beHitZombies;  // the enemies at whom the moon has shot
    SeleneMiniSkillSet _miniSkillSet;
    TemplateRef _efxExplose, _miniItem;
};
DESCRIBE(SeleneItem, _goView, bullet, _reachEfx, shakeCameraData, _miniSkillSet, _efxExplose, _miniItem)

class SeleneSkill : public SkillFamily<DamageType::Selene, SeleneSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        StartRoutine(SpawnSkillItem(hit.zombie, currentSkillSet));
    }

    Routine<> SpawnSkillItem(ZombieHandle hit, SeleneSkillSet set) {
        constexpr float kBetween = 0.5f;  // seconds from one moon to the next
        LastPlace place(hit);
        for (int i = 0; i < set.amount; ++i) {
            launch->Spawn<SeleneItem>(_skillItem, Targets::StandingPoint(place.Get()), set);
            co_await Seconds(kBetween);
        }
    }
    TemplateRef _skillItem;
};
DESCRIBE(SeleneSkill, _skillSets, _skillItem)

}  // namespace Orvale
