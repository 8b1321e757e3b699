// A moon hangs over the place where somebody was hit, shoots at all around it, drops, and bursts. Three small
// ones hop out of it, which draw in whoever is near, wear him down, and burst in their turn.

#include "core/util/geometry.h"
#include "engine/core/time.h"
#include "skills/frame/homing_bullet.h"
#include "skills/frame/hoverer.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/throws.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct SeleneSkillSet {
    DESCRIBED_RECORD()
    int amount = 1;
    float sizeMul = 1.5f;
    float attackRange = 5, attackDuration = 0.2625f, attackTime = 5, damageMultiplier = 2.5f;
    float moveTime = 1, reachGroundDamageMultiplier = 18, reachGroundRange = 7;  // 0: it does not drop
    float slowTime = 3, slowMultiplier = 0.5f;
    float explodeDamageMultiplier = 18, explodeRange = 7;  // 0: it does not burst
};
DESCRIBE(SeleneSkillSet, amount, sizeMul, attackRange, attackDuration, attackTime, damageMultiplier, moveTime,
         reachGroundDamageMultiplier, reachGroundRange, slowTime, slowMultiplier, explodeDamageMultiplier,
         explodeRange)

struct SeleneMiniSkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1;
    float attackDuration = 0.6f, attackTime = 3, damageMultiplier = 2.5f;  // the factor is that of a second
    float explodeDamageMultiplier = 10;
};
DESCRIBE(SeleneMiniSkillSet, sizeMul, attackDuration, attackTime, damageMultiplier, explodeDamageMultiplier)

class SeleneBulletItem : public HomingBullet {
    DESCRIBED(HomingBullet)
};
DESCRIBE(SeleneBulletItem)

class SeleneMiniItem : public SkillItemWith<SeleneMiniSkillSet> {
    DESCRIBED(SkillItem)
public:
    void Init(const SeleneMiniSkillSet& record, Vec3 to) {
        SkillItemWith::Init(record);
        _destination = to;
    }

private:
    Routine<> Live() override {
        constexpr float kSpawns = 0.125f, kLands = 0.25f, kPull = 2, kNear = 1;
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        _goView->SetLocalScale(Vec3::One());
        co_await Seconds(kSpawns);
        co_await Throws::Fly(Object(), *_goView, {.to = _destination, .degrees = 0});
        Effect::Play(_reachEfx, Position());
        co_await Seconds(kLands);
        for (Rhythm tick(set.attackDuration, set.attackTime); !tick.IsOver(); co_await NextFrame()) {
            const auto touched = Targets::InDisc(Position(), touches);
            Holds::DrawIn(touched, Position(), kPull, kNear);
            for (; tick.IsDue(); ++tick)
                Hit(touched, set.attackDuration * set.damageMultiplier, {.shows = tick.IsEach(2)});
        }
        Explode();
        co_await Vanish(*_goView, 0.05f);
    }

    void Explode() const {
        Effect::Play(_explodeEfx, Position());
        const auto touched = Targets::InDisc(Position(), touches);
        for (std::size_t i = 0; i < touched.size(); ++i)
            Hit(*touched[i], set.explodeDamageMultiplier, {.shows = ShowsNumber(i, touched.size())});
        shakeCameraData.Play(launch->Gun());
    }

    Vec3 _destination;
    float touches = 3;
    Ref<SceneObject> _goView;
    TemplateRef _reachEfx, _explodeEfx;
    ShakeCameraData shakeCameraData;
};
DESCRIBE(SeleneMiniItem, touches, _goView, _reachEfx, _explodeEfx, shakeCameraData)

// It prefers whom it has not shot at yet, then a boss, then anybody.
class SeleneItem : public Hoverer<SeleneSkillSet> {
    DESCRIBED(SkillItem)
    void Shoot() override {
        const Vec3 place = Position();
        if (const auto next = _beHitZombies.Next(Targets::InDisc(place, set.attackRange), place))
            launch->Spawn<SeleneBulletItem>(bullet, _goView->Position(), ZombieHandle(next),
                                            set.damageMultiplier);
    }
    void DropOn(ZombieBase& enemy) override {
        launch->Hold(enemy, {.kind = Hold::Slow, .seconds = set.slowTime, .strength = set.slowMultiplier});
    }
    Routine<> AfterDrop() override {
        constexpr float kWaits = 1.5f, kRadius = 5.5f;
        constexpr int kSmall = 3;
        if (set.explodeDamageMultiplier <= 0) co_return;
        co_await Seconds(kWaits);
        Effect::Play(_efxExplose, Position())->SetSize(set.sizeMul);
        StrikeAround(set.explodeRange, set.explodeDamageMultiplier);
        for (const Vec3 point : DUtil::GenerateCirclePoints(Position(), kSmall, kRadius))
            launch->Spawn<SeleneMiniItem>(_miniItem, Position(), _miniSkillSet, point);
    }
    void OnEnd() override { _beHitZombies.Clear(); }

    Claims _beHitZombies;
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
        constexpr float kBetween = 0.5f;
        LastPlace place(hit);
        for (int i = 0; i < set.amount; ++i) {
            launch->Spawn<SeleneItem>(_skillItem, Targets::GroundPoint(place.Get()), set);
            co_await Seconds(kBetween);
        }
    }
    TemplateRef _skillItem;
};
DESCRIBE(SeleneSkill, _skillSets, _skillItem)

}  // namespace Orvale
