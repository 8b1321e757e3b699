// A rain of bullets comes down at an angle on the enemy who was hit. With the third skill set (see
// SkillFamily), five bombs follow. They kill everybody who has little health left, even a boss.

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
    float bulletRainDuration = 4;        // seconds
    float damageRate = 0.6f;             // damage of one strike, in times the gun's damage
    float maxDamageRate = 3;             // the most that the whole rain does to an enemy, in the same unit
    bool hasExplodingBulletRain = true;  // whether the bombs come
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

    // Leans the rain to one side, as the player sees it. The rain goes through the enemy's place and ends on
    // the ground beyond. This function moves the thing to that end, and gives the place in the sky where the
    // rain begins.
    Vec3 Lean() {
        // Metres. The search for the ground begins just before the enemy's feet.
        constexpr float kFarthest = 100, kBefore = 0.2f;
        const Vec3 feet = Position();
        const Vec3 toPlayer = (launch->player->Position() - feet).Normalized();
        const Vec3 up = Rotation::AngleAxis(_bulletRainAngle, toPlayer) * Vec3::Up();
        const auto ground = Physics::Raycast(feet + up * kBefore, -up, kFarthest, DDefine::WallLayerMask);
        SetPosition(ground ? ground->point : feet);
        SetTurn(Rotation::Look(up));  // the thing's front points to the beginning of the rain
        return feet + up * _bulletRainHeight;
    }

    void Strike(Vec3 origin, DamageCap& cap) const {
        // The limit is set at each strike, because the gun's damage can change during the rain.
        cap.most = launch->Gun().damage * set.maxDamageRate;
        for (const auto& enemy : Targets::OnLine(origin, Position(), _bulletRainRadius)) {
            // An enemy who has taken the most that the rain may do to him only flinches.
            const bool isHurt = Hit(*enemy, set.damageRate, {.withGunDamage = true, .cap = &cap});
            if (!isHurt) Hit(*enemy, 0, {.shows = false});
        }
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
    // The rain
    float _bulletRainFlyDuration = 0.4f;                     // seconds until the first bullets land
    float _bulletRainDamageDelay = 0.1f;                     // seconds from one strike to the next
    float _bulletRainAngle = 22;                             // degrees by which the rain leans
    float _bulletRainHeight = 14, _bulletRainRadius = 2.2f;  // metres
    float _bulletRainDestroyDelay = 1;  // seconds that the thing stays at the end, also after the bombs
    ShakeCameraData shake;

    // The bombs
    float _explodingBulletFlyDuration = 0.7f;  // seconds until the bombs land
    float _explodingBulletDamageRate = 0.6f;   // in times the gun's damage
    // Whoever has a smaller part of his health left dies.
    float _explodingBulletInstantKillHealthRate = 0.15f;
    float _explodingBulletExplosionRange = 3.5f;  // metres
    ShakeCameraData shake2;
};
DESCRIBE(ScorchedEarthRain, bullets, bombs, blast, _bulletRainDamageDelay, _bulletRainAngle,
         _bulletRainFlyDuration, _bulletRainHeight, _bulletRainRadius, _bulletRainDestroyDelay,
         _explodingBulletDamageRate, _explodingBulletInstantKillHealthRate, _explodingBulletFlyDuration,
         _explodingBulletExplosionRange, shake, shake2)

class ScorchedEarthSkill
    : public OneItemSkill<DamageType::ScorchedEarth, ScorchedEarthSkillSet, ScorchedEarthRain> {
    DESCRIBED(BaseSkill)
    // Other skills need a place on the ground. The rain looks for the ground itself, in Lean.
    Vec3 PlaceFor(ZombieBase& enemy) const override { return enemy.Position(); }
};
DESCRIBE(ScorchedEarthSkill, _skillSets, item)

}  // namespace Orvale
