// A ring above the enemy who was hit rains fire on all below it, and at last one great ball.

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
    float skillRadius = 3;
    int burningDamage = 0;  // times the gun's; 0: nobody burns
    bool hasFinalBullet = false;
    // Over the ring's time, for each bullet
    Curve bulletSpawnRate = Curve::Constant(1), bulletSpeed = Curve::Constant(1);
    float explosionRadius = 1.2f;
};
DESCRIBE(DevotionSkillSet, skillRadius, burningDamage, hasFinalBullet, bulletSpawnRate, bulletSpeed,
         explosionRadius)

// Strikes whom it falls upon at once, and all others around where it lands.
class DevotionBullet : public SkillItemWith<DevotionSkillSet> {
    DESCRIBED(SkillItem)
public:
    // `most` is what the ring's bullets may do to each; the last one has no limit.
    void Init(const DevotionSkillSet& record, const std::shared_ptr<DamageCap>& most, float fallSpeed) {
        set = record, cap = most, speed = fallSpeed;
    }

private:
    Routine<> Live() override {
        const float reach = cap ? bulletRadius : set.skillRadius;
        const auto ground = Physics::Raycast(Position(), -Vec3::Up(), 30, DDefine::WallLayerMask);
        Contacts struck;
        Burn(struck.New(Targets::InDisc(Position(), reach)), damage);
        if (!ground) co_return;
        co_await Fly(ground->point, {.speed = speed});
        const float radius = cap ? set.explosionRadius : set.skillRadius;
        Effect::Play(explosion, Position())->SetSize(radius / 1.5f);
        shake.Play(launch->Gun());
        Burn(struck.New(Targets::InBall(Position(), radius)), explosionDamage);
    }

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
    float speed = 0;
    float damage = 1, explosionDamage = 0.5f, bulletRadius = 0.5f;
    TemplateRef explosion;
    ShakeCameraData shake;
};
DESCRIBE(DevotionBullet, damage, explosionDamage, bulletRadius, explosion, shake)

class DevotionRing : public SkillItemWith<DevotionSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        Object().SetLocalScale(Vec3::One() * (set.skillRadius / 3));
        const auto cap = std::make_shared<DamageCap>();
        cap->most = launch->Gun().damage * _maxDamageTaken;
        co_await Seconds(_initDelayTime);
        for (float age = 0, next = 0; age < _normalStateDuration; age += Time::Delta()) {
            const float progress = age / _normalStateDuration;
            if (age >= next) {
                next = age + set.bulletSpawnRate.At(progress) * _baseSpawnRate;
                const Vec2 aside = Random::InsideUnitCircle() * set.skillRadius;
                Release(_bulletPrefab, Position() + Vec3(aside.x, 0, aside.y), cap, progress);
            }
            co_await NextFrame();
        }
        co_await Seconds(_delaySpawnFinalBullet);
        if (set.hasFinalBullet) Release(_bulletFinalPrefab, Position(), nullptr, 1);
        co_await Seconds(_finalStateDuration);
    }

    void Release(const TemplateRef& bullet, Vec3 from, const std::shared_ptr<DamageCap>& cap,
                 float progress) const {
        launch->Spawn<DevotionBullet>(bullet, from, set, cap, set.bulletSpeed.At(progress) * _baseSpeed);
    }

    TemplateRef _bulletPrefab, _bulletFinalPrefab;
    int _maxDamageTaken = 5;  // by each enemy, times the gun's
    float _baseSpeed = 9, _baseSpawnRate = 0.12f;
    float _initDelayTime = 0.5f, _normalStateDuration = 3, _delaySpawnFinalBullet = 0.5f,
          _finalStateDuration = 1;
};
DESCRIBE(DevotionRing, _bulletPrefab, _bulletFinalPrefab, _maxDamageTaken, _baseSpeed, _baseSpawnRate,
         _initDelayTime, _normalStateDuration, _delaySpawnFinalBullet, _finalStateDuration)

class DevotionSkill : public CrowdSkill<SkillFamily<DamageType::Devotion, DevotionSkillSet>> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        const Vec3 feet = hit.zombie->Position();
        launch->Spawn<DevotionRing>(_ringPrefab,
                                    hit.zombie->traits->hangsHigh ? feet - Vec3::Up() * 0.25f
                                                                  : Targets::CeilingPoint(feet, _spawnHeight),
                                    currentSkillSet);
    }

    float _spawnHeight = 5;
    TemplateRef _ringPrefab;
};
DESCRIBE(DevotionSkill, _skillSets, _spawnHeight, _ringPrefab)

}  // namespace Orvale
