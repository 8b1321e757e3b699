// A rain of bullets comes down aslant on the enemy who was hit. Then five bombs fall among those who are
// left, and kill whoever has little health, even a boss.

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/render/effect.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/one_item_skill.h"
#include "skills/frame/rhythm.h"

namespace Orvale {

using namespace engine;

struct ScorchedEarthSkillSet {
    DESCRIBED_RECORD()
    float bulletRainDuration = 4, damageRate = 0.6f, maxDamageRate = 3;
    bool hasExplodingBulletRain = true;
};
DESCRIBE(ScorchedEarthSkillSet, bulletRainDuration, damageRate, maxDamageRate, hasExplodingBulletRain)

class ScorchedEarthRain : public SkillItemWith<ScorchedEarthSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        bullets->SetActive(true);
        bombs->SetActive(false);
        const Vec3 origin = Lean();
        co_await Seconds(_bulletRainFlyDuration);
        DamageCap cap;
        for (Rhythm beat(_bulletRainDamageDelay, set.bulletRainDuration - _bulletRainFlyDuration);
             !beat.IsOver(); co_await NextFrame())
            for (; beat.IsDue(); ++beat) Strike(origin, cap);
        bullets->SetActive(false);
        if (set.hasExplodingBulletRain) {
            bombs->SetActive(true);
            co_await Seconds(_explodingBulletFlyDuration);
            bombs->SetActive(false);
            DropBombs();
        }
        co_await Seconds(_bulletRainDestroyDelay);
    }

    // To one side, as the player sees it. It goes on through the enemy to the ground.
    Vec3 Lean() {
        constexpr float kFar = 100, kBefore = 0.2f;  // metres
        const Vec3 feet = Position(), toPlayer = (launch->player->Position() - feet).Normalized();
        const Vec3 up = Rotation::AngleAxis(_bulletRainAngle, toPlayer) * Vec3::Up();
        const auto ground = Physics::Raycast(feet + up * kBefore, -up, kFar, DDefine::WallLayerMask);
        SetPosition(ground ? ground->point : feet);
        SetTurn(Rotation::Look(up));
        return feet + up * _bulletRainHeight;
    }

    void Strike(Vec3 origin, DamageCap& cap) const {
        cap.most = launch->Gun().damage * set.maxDamageRate;
        for (const auto& enemy : Targets::OnLine(origin, Position(), _bulletRainRadius))
            if (!Hit(*enemy, set.damageRate, {.withGunDamage = true, .cap = &cap}))
                Hit(*enemy, 0, {.shows = false});  // he has had his share, and only flinches
        shake.Play(launch->Gun());
    }

    void DropBombs() const {
        constexpr int kBombs = 5;
        for (int i = 0; i < kBombs; ++i) {
            const Vec3 place = Position() + Vec3(Random::Range(-1.0f, 1.0f), 0, Random::Range(-1.0f, 1.0f));
            Effect::Play(blast, place);
            for (const auto& enemy : Targets::InBall(place, _explodingBulletExplosionRange)) {
                const bool isWeak =
                    enemy->CurTotalHP() < _explodingBulletInstantKillHealthRate * enemy->TotalHP();
                Hit(*enemy, _explodingBulletDamageRate, {.withGunDamage = true, .kills = isWeak});
            }
        }
        shake2.Play(launch->Gun());
    }

    Ref<SceneObject> bullets, bombs;
    TemplateRef blast;
    float _bulletRainDamageDelay = 0.1f, _bulletRainAngle = 22, _bulletRainFlyDuration = 0.4f,
          _bulletRainHeight = 14, _bulletRainRadius = 2.2f, _bulletRainDestroyDelay = 1;
    float _explodingBulletDamageRate = 0.6f, _explodingBulletInstantKillHealthRate = 0.15f,
          _explodingBulletFlyDuration = 0.7f, _explodingBulletExplosionRange = 3.5f;
    ShakeCameraData shake, shake2;  // of the rain and of the bombs
};
DESCRIBE(ScorchedEarthRain, bullets, bombs, blast, _bulletRainDamageDelay, _bulletRainAngle,
         _bulletRainFlyDuration, _bulletRainHeight, _bulletRainRadius, _bulletRainDestroyDelay,
         _explodingBulletDamageRate, _explodingBulletInstantKillHealthRate, _explodingBulletFlyDuration,
         _explodingBulletExplosionRange, shake, shake2)

class ScorchedEarthSkill
    : public OneItemSkill<DamageType::ScorchedEarth, ScorchedEarthSkillSet, ScorchedEarthRain> {
    DESCRIBED(BaseSkill)
    Vec3 PlaceFor(ZombieBase& enemy) const override { return enemy.Position(); }
};
DESCRIBE(ScorchedEarthSkill, _skillSets, item)

}  // namespace Orvale
