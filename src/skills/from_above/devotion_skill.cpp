// A ring appears above the enemy who was hit. For some seconds it drops balls of fire on everybody below, and
// with the third skill set (see SkillFamily) one large ball at the end.

#include "engine/animation/curve.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/render/effect.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "skills/frame/one_item_skill.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

struct DevotionSkillSet {
    DESCRIBED_RECORD()
    float skillRadius = 3;  // metres; the radius of the ring, and of the last ball's explosion
    int burningDamage = 0;  // damage of the fire's first tick, in times the gun's damage; 0: nobody burns
    bool hasFinalBullet = false;  // whether the large ball comes
    // Factors that change while the ring rains, from its beginning (0) to its end (1): the pause after a ball
    // (a smaller value brings more balls), and how fast a ball falls.
    Curve bulletSpawnRate = Curve::Constant(1), bulletSpeed = Curve::Constant(1);
    float explosionRadius = 1.2f;  // metres; the radius in which the other balls explode
};
DESCRIBE(DevotionSkillSet, skillRadius, burningDamage, hasFinalBullet, bulletSpawnRate, bulletSpeed,
         explosionRadius)

// A ball of fire. It strikes everybody straight below at once, while it is still in the air. Where it lands,
// it explodes and strikes the others.
class DevotionBullet : public SkillItemWith<DevotionSkillSet> {
    DESCRIBED(SkillItem)
public:
    // `capOfRing` is the most that all balls of a ring together may do to an enemy. The last, large ball has
    // no cap: it gets a null pointer.
    void Init(const DevotionSkillSet& record, const std::shared_ptr<DamageCap>& capOfRing, float fallSpeed) {
        set = record;
        cap = capOfRing;
        speed = fallSpeed;
    }

private:
    Routine<> Live() override {
        constexpr float kDeepest = 30;         // metres
        constexpr float kEffectRadius = 1.5f;  // metres; the radius of the explosion's effect at size 1
        const bool isLastBall = !cap;
        const float reach = isLastBall ? set.skillRadius : bulletRadius;
        const auto ground = Physics::Raycast(Position(), -Vec3::Up(), kDeepest, DDefine::WallLayerMask);
        Contacts struck;
        Burn(struck.New(Targets::InDisc(Position(), reach)), damage);
        if (!ground) co_return;  // with no ground below, the ball vanishes at once
        co_await Fly(ground->point, {.speed = speed});
        const float radius = isLastBall ? set.skillRadius : set.explosionRadius;
        Effect::Play(explosion, Position())->SetSize(radius / kEffectRadius);
        shake.Play(launch->Gun());
        Burn(struck.New(Targets::InBall(Position(), radius)), explosionDamage);
    }

    // Hits the enemies, and sets those on fire who don't burn yet.
    void Burn(const Targets::Zombies& enemies, float factor) {
        for (const auto& enemy : enemies) {
            Hit(*enemy, factor, {.withGunDamage = true, .cap = cap.get()});
            if (set.burningDamage > 0 && !Holds::Has(*enemy, Hold::Burn))
                launch->Hold(
                    *enemy,
                    {.kind = Hold::Burn, .seconds = 2, .strength = launch->Gun().damage * set.burningDamage});
        }
    }

    std::shared_ptr<DamageCap> cap;
    float speed = 0;                           // metres a second
    float damage = 1, explosionDamage = 0.5f;  // in times the gun's damage
    float bulletRadius = 0.5f;                 // metres
    TemplateRef explosion;
    ShakeCameraData shake;
};
DESCRIBE(DevotionBullet, damage, explosionDamage, bulletRadius, explosion, shake)

class DevotionRing : public SkillItemWith<DevotionSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kModelRadius = 3;  // metres; the radius of the ring at size 1
        Object().SetLocalScale(Vec3::One() * (set.skillRadius / kModelRadius));
        const auto cap = std::make_shared<DamageCap>();
        cap->most = launch->Gun().damage * _maxDamageTaken;
        co_await Seconds(_initDelayTime);
        for (float age = 0, nextBallAt = 0; age < _normalStateDuration; age += Time::Delta()) {
            const float progress = age / _normalStateDuration;
            if (age >= nextBallAt) {
                nextBallAt = age + set.bulletSpawnRate.At(progress) * _baseSpawnRate;
                const Vec2 aside = Random::InsideUnitCircle() * set.skillRadius;
                Release(_bulletPrefab, Position() + Vec3(aside.x, 0, aside.y), cap, progress);
            }
            co_await NextFrame();
        }
        co_await Seconds(_delaySpawnFinalBullet);
        if (set.hasFinalBullet) Release(_bulletFinalPrefab, Position(), /*cap=*/nullptr, /*progress=*/1);
        co_await Seconds(_finalStateDuration);
    }

    void Release(const TemplateRef& bullet, Vec3 from, const std::shared_ptr<DamageCap>& cap,
                 float progress) const {
        launch->Spawn<DevotionBullet>(bullet, from, set, cap, set.bulletSpeed.At(progress) * _baseSpeed);
    }

    TemplateRef _bulletPrefab, _bulletFinalPrefab;
    int _maxDamageTaken = 5;       // the most that one ring does to an enemy, in times the gun's damage
    float _baseSpeed = 9;          // metres a second that a ball falls
    float _baseSpawnRate = 0.12f;  // not a rate, but the seconds from one ball to the next
    // The parts of the ring's life, in seconds: it appears, rains, pauses, and fades after the last ball.
    float _initDelayTime = 0.5f, _normalStateDuration = 3, _delaySpawnFinalBullet = 0.5f,
          _finalStateDuration = 1;
};
DESCRIBE(DevotionRing, _bulletPrefab, _bulletFinalPrefab, _maxDamageTaken, _baseSpeed, _baseSpawnRate,
         _initDelayTime, _normalStateDuration, _delaySpawnFinalBullet, _finalStateDuration)

// The skill only starts at a boss, or if other enemies are within 4 metres (see CrowdSkill).
class DevotionSkill : public CrowdSkill<SkillFamily<DamageType::Devotion, DevotionSkillSet>> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        constexpr float kBelowHanging = 0.25f;  // metres
        const Vec3 enemy = hit.zombie->Position();
        // Whoever hangs from a ceiling has no room above him, so the ring is just below him.
        const Vec3 place = hit.zombie->traits->hangsHigh ? enemy - Vec3::Up() * kBelowHanging
                                                         : Targets::CeilingPoint(enemy, _spawnHeight);
        launch->Spawn<DevotionRing>(_ringPrefab, place, currentSkillSet);
    }

    float _spawnHeight = 5;  // metres above the enemy
    TemplateRef _ringPrefab;
};
DESCRIBE(DevotionSkill, _skillSets, _spawnHeight, _ringPrefab)

}  // namespace Orvale
