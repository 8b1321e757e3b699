// Balls of plasma fly in arcs from both sides of the player, and hit the enemy who set off the skill and his
// neighbours. Where a ball meets the ground or a wall, it leaves a bomb. After a pause, the bombs explode one
// after another. For each enemy who has died of the balls and bombs, one hit on the player in the next five
// seconds doesn't hurt him.

#include <algorithm>
#include <set>

#include "core/paths/parabol_utils.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/render/effect.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/rhythm.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// What the balls (in the code: bullets) and bombs of one volley share.
struct PlasmaVolley {
    float bullet = 0, bomb = 0;  // the damage of each, in times the gun's damage
    DamageCap cap;               // the most that all bullets together may do to an enemy
    std::set<ZombieHandle> zombiesKilled;
};

// The base class of bullets and bombs. It counts the enemies whom they kill.
class PlasmaFlareItem : public SkillItem {
    DESCRIBED(SkillItem)
protected:
    void Strike(ZombieBase& enemy, float factor, DamageCap* cap = nullptr) const {
        const ZombieHandle struck = &enemy;
        const bool isHurt = Hit(enemy, factor, {.withGunDamage = true, .cap = cap});
        if (isHurt && enemy.isDead()) volley->zombiesKilled.insert(struck);
    }
    std::shared_ptr<PlasmaVolley> volley;
};
DESCRIBE(PlasmaFlareItem)

class PlasmaFlareBomb : public PlasmaFlareItem {
    DESCRIBED(PlasmaFlareItem)
public:
    void Init(const std::shared_ptr<PlasmaVolley>& ofVolley) { volley = ofVolley; }
    void Explode() {
        Effect::Play(explodeEffect, Position(), Turn());
        for (const auto& enemy : Targets::InBall(Position(), range)) Strike(*enemy, volley->bomb);
        End();
    }

private:
    // The bomb only waits. PlasmaFlareSkill calls Explode when the bomb's turn comes.
    Routine<> Live() override {
        co_await Until([] { return false; });
    }

    float range = 3;  // metres
    TemplateRef explodeEffect;
};
DESCRIBE(PlasmaFlareBomb, range, explodeEffect)

class PlasmaFlareBullet : public PlasmaFlareItem {
    DESCRIBED(PlasmaFlareItem)
public:
    using Bombs = std::vector<Ref<PlasmaFlareBomb>>;

    // The bullet flies by `through`, and on to the first wall behind it. `bow` is the height of its arc, as a
    // part of the way to `through`. The bullet adds its bomb to `waiting`.
    void Init(const std::shared_ptr<PlasmaVolley>& ofVolley, Vec3 through, float bow, bool isFromLeft,
              const std::shared_ptr<Bombs>& waiting) {
        volley = ofVolley;
        goal = through;
        bombs = waiting;
        height = bow * Distance(Position(), through);
        // The arc bends to one side, and a little up or down.
        roll = isFromLeft ? Random::Range(60.0f, 120.0f) : Random::Range(240.0f, 300.0f);
    }

private:
    Routine<> Live() override {
        constexpr float kFarthest = 100;  // metres
        const Vec3 start = Position();
        const auto wall = Physics::Raycast(goal, goal - start, kFarthest, DDefine::WallLayerMask);
        const Vec3 end = wall ? wall->point : goal;
        const float seconds = Distance(start, end) / speed;
        Contacts touched;
        for (float age = 0; age < seconds; age += Time::Delta()) {
            const Vec3 from = Position();
            SetPosition(ParabolUtils::Bow(start, end, height, roll, age / seconds));
            for (const auto& enemy : touched.New(Targets::OnLine(from, Position(), touches))) {
                Effect::Play(impactEffectPrefab, Targets::AimPoint(*enemy));
                Strike(*enemy, volley->bullet, &volley->cap);
            }
            co_await NextFrame();
        }
        if (!wall) co_return;
        Effect::Play(impactEffectPrefab, end);
        const Rotation upright = Rotation::FromTo(Vec3::Up(), wall->normal);
        bombs->push_back(launch->Spawn<PlasmaFlareBomb>(bombPrefab, {end, upright}, volley));
    }

    float speed = 22;      // metres a second
    float touches = 0.6f;  // metres; the radius in which a bullet hits enemies
    TemplateRef bombPrefab, impactEffectPrefab;
    Vec3 goal;
    float height = 0, roll = 0;  // the shape of the arc, see ParabolUtils::Bow
    std::shared_ptr<Bombs> bombs;
};
DESCRIBE(PlasmaFlareBullet, speed, touches, bombPrefab, impactEffectPrefab)

struct PlasmaFlareSkillSet {
    DESCRIBED_RECORD()
    float damageMultiplier = 0.5f;  // a bullet's damage, in times the gun's damage
    int plasmaBulletCount = 12;
    bool hasProtectiveBarrier = false;  // whether kills protect the player
};
DESCRIBE(PlasmaFlareSkillSet, damageMultiplier, plasmaBulletCount, hasProtectiveBarrier)

// Which skill set is played depends on how many skins with this skill the player has (see
// GrowingSkillFamily).
class PlasmaFlareSkill : public GrowingSkillFamily<DamageType::PlasmaFlare, PlasmaFlareSkillSet> {
    DESCRIBED(BaseSkill)
    // The places of the skill's values in the skin's row, see SkillManager::GetOtherValue.
    static constexpr int MAX_DAMAGE_RATE_VAR = 3, EXPLODE_DELAY_VAR = 4, EXPLODE_DAMAGE_RATE_VAR = 5;

    int GetOtherValueCount() const override { return 3; }  // the number of these values

    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent& hit) override {
        const auto other = [&](int index) { return manager.GetOtherValue(DamageType(), index); };
        EndLast();
        const auto volley = std::make_shared<PlasmaVolley>();
        volley->bullet = currentSkillSet.damageMultiplier;
        volley->bomb = other(EXPLODE_DAMAGE_RATE_VAR);
        volley->cap.most = launch->Gun().damage * other(MAX_DAMAGE_RATE_VAR);
        playing = StartRoutine(Play(BoardAt(hit.zombie->Position()), volley, other(EXPLODE_DELAY_VAR)));
    }

    // The "board" is an imaginary rectangle that faces the player. Each bullet flies through a random point
    // of the board, whose centre is at the enemy's chest. If the enemy is very near, the board is behind him.
    Vec3 BoardAt(Vec3 feet) const {
        constexpr float kChestHeight = 1.2f;  // metres
        const Vec3 gun = gunController->gunModel->Position();
        const Vec3 toChest = feet + Vec3::Up() * kChestHeight - gun;
        return gun + toChest.Normalized() * std::max(toChest.Length(), bulletBoardMinDistance);
    }

    // Shoots all bullets, and waits until they have landed and `pause` seconds longer. Then the bombs
    // explode.
    Routine<> Play(Vec3 board, std::shared_ptr<PlasmaVolley> volley, float pause) {
        constexpr float kProtects = 5;  // seconds
        const int count = currentSkillSet.plasmaBulletCount;
        Rhythm shot(shootDuration / static_cast<float>(count), shootDuration);
        for (int i = 0; i < count; ++i) {
            co_await shot.Next();
            Shoot(board, volley);
        }
        const auto haveAllLanded = [this] {
            return std::ranges::none_of(bullets,
                                        [](const auto& bullet) { return bullet && bullet->IsOut(); });
        };
        co_await Until(haveAllLanded);
        co_await Seconds(pause);
        if (player->IsMain()) shake.Play(*gunController);
        const PlasmaFlareBullet::Bombs ready = *bombs;
        const auto bombCount = static_cast<float>(std::max<std::size_t>(ready.size(), 1));
        Rhythm blast(bombDuration / bombCount, bombDuration);
        for (const auto& bomb : ready) {
            co_await blast.Next();
            if (bomb && bomb->IsOut()) bomb->Explode();
        }
        if (currentSkillSet.hasProtectiveBarrier && !volley->zombiesKilled.empty())
            player->Immortal(kProtects, static_cast<int>(volley->zombiesKilled.size()));
    }

    void Shoot(Vec3 board, const std::shared_ptr<PlasmaVolley>& volley) {
        // A bullet that flies through a point farther from the board's centre has a higher arc. For each
        // metre from the centre, the arc gets higher by this part of the way.
        constexpr float kBow = 0.03f;
        const Vec3 eye = player->Position();
        const float side = left ? -1 : 1;
        const Vec3 muzzle = eye + player->Turn() * (plasmaBulletSpawnPointOffset * Vec3(side, 1, 1));
        const Vec3 aside{Random::Range(-bulletBoardHalfWidth, bulletBoardHalfWidth),
                         Random::Range(-bulletBoardHalfHeight, bulletBoardHalfHeight), 0};
        bullets.push_back(launch->Spawn<PlasmaFlareBullet>(plasmaBulletPrefab, muzzle, volley,
                                                           board + Rotation::Look(eye - board) * aside,
                                                           aside.Length() * kBow, left, bombs));
        left = !left;
    }

    // Removes what is left of the last volley.
    void EndLast() {
        playing.Stop();
        for (const auto& bullet : std::exchange(bullets, {}))
            if (bullet) bullet->End();
        const auto last = std::exchange(bombs, std::make_shared<PlasmaFlareBullet::Bombs>());
        for (const auto& bomb : *last)
            if (bomb) bomb->End();
    }

    TemplateRef plasmaBulletPrefab;
    Vec3 plasmaBulletSpawnPointOffset{1.2f, 0.2f, 0.5f};  // metres to the side, up and ahead
    float bulletBoardMinDistance = 6, bulletBoardHalfWidth = 2.2f, bulletBoardHalfHeight = 1;  // metres
    float shootDuration = 1.2f, bombDuration = 1;  // seconds from the first to the last bullet, and bomb
    ShakeCameraData shake;

    std::vector<Ref<PlasmaFlareBullet>> bullets;
    std::shared_ptr<PlasmaFlareBullet::Bombs> bombs = std::make_shared<PlasmaFlareBullet::Bombs>();
    bool left = false;  // whether the next bullet starts on the player's left
    RoutineHandle playing;
};
DESCRIBE(PlasmaFlareSkill, _skillSets, plasmaBulletPrefab, plasmaBulletSpawnPointOffset,
         bulletBoardMinDistance, bulletBoardHalfWidth, bulletBoardHalfHeight, shootDuration, bombDuration,
         shake)

}  // namespace Orvale
