// Balls of plasma fly past the player's sides in bows, through the enemy who was hit and those beside him.
// Where one meets the ground or a wall it leaves a bomb. After a pause these burst, one after another, and
// whoever has died of all that protects the player from a blow.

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

// What the things of one volley share.
struct PlasmaVolley {
    float bullet = 0, bomb = 0;  // factors of the gun's damage
    DamageCap cap;               // of its bullets
    std::set<ZombieHandle> zombiesKilled;
};

class PlasmaFlareItem : public SkillItem {
    DESCRIBED(SkillItem)
protected:
    void Strike(ZombieBase& enemy, float factor, DamageCap* cap = nullptr) const {
        const ZombieHandle struck = &enemy;
        if (Hit(enemy, factor, {.ofGunNow = true, .cap = cap}) && enemy.isDead())
            volley->zombiesKilled.insert(struck);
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
    Routine<> Live() override {
        co_await Until([] { return false; });
    }  // it waits for its turn

    float range = 3;
    TemplateRef explodeEffect;
};
DESCRIBE(PlasmaFlareBomb, range, explodeEffect)

class PlasmaFlareBullet : public PlasmaFlareItem {
    DESCRIBED(PlasmaFlareItem)
public:
    using Bombs = std::vector<Ref<PlasmaFlareBomb>>;

    // Past `through`, and on to the first wall behind it.
    void Init(const std::shared_ptr<PlasmaVolley>& ofVolley, Vec3 through, float bow, bool isFromLeft,
              const std::shared_ptr<Bombs>& waiting) {
        volley = ofVolley, goal = through, bombs = waiting;
        height = bow * Distance(Position(), through);
        roll = isFromLeft ? Random::Range(60.0f, 120.0f) : Random::Range(240.0f, 300.0f);
    }

private:
    Routine<> Live() override {
        constexpr float kFar = 100;
        const Vec3 start = Position();
        const auto wall = Physics::Raycast(goal, goal - start, kFar, DDefine::WallLayerMask);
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

    float speed = 22, touches = 0.6f;
    TemplateRef bombPrefab, impactEffectPrefab;
    Vec3 goal;
    float height = 0, roll = 0;
    std::shared_ptr<Bombs> bombs;
};
DESCRIBE(PlasmaFlareBullet, speed, touches, bombPrefab, impactEffectPrefab)

struct PlasmaFlareSkillSet {
    DESCRIBED_RECORD()
    float damageMultiplier = 0.5f;
    int plasmaBulletCount = 12;
    bool hasProtectiveBarrier = false;
};
DESCRIBE(PlasmaFlareSkillSet, damageMultiplier, plasmaBulletCount, hasProtectiveBarrier)

class PlasmaFlareSkill : public GrowingSkillFamily<DamageType::PlasmaFlare, PlasmaFlareSkillSet> {
    DESCRIBED(BaseSkill)
    static constexpr int MAX_DAMAGE_RATE_VAR = 3, EXPLODE_DELAY_VAR = 4, EXPLODE_DAMAGE_RATE_VAR = 5;

    int GetOtherValueCount() const override { return 3; }

    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent& hit) override {
        const auto other = [&](int index) { return manager.GetOtherValue(DamageType(), index); };
        EndLast();
        const auto volley = std::make_shared<PlasmaVolley>();
        volley->bullet = currentSkillSet.damageMultiplier;
        volley->bomb = other(EXPLODE_DAMAGE_RATE_VAR);
        volley->cap.most = launch->Gun().damage * other(MAX_DAMAGE_RATE_VAR);
        playing = StartRoutine(Play(BoardAt(hit.zombie->Position()), volley, other(EXPLODE_DELAY_VAR)));
    }

    // Just above the enemy, but not too near.
    Vec3 BoardAt(Vec3 feet) const {
        constexpr float kAbove = 1.2f;
        const Vec3 gun = gunController->gunModel->Position(), way = feet + Vec3::Up() * kAbove - gun;
        return gun + way.Normalized() * std::max(way.Length(), bulletBoardMinDistance);
    }

    Routine<> Play(Vec3 board, std::shared_ptr<PlasmaVolley> volley, float pause) {
        constexpr float kProtects = 5;
        const int count = currentSkillSet.plasmaBulletCount;
        Rhythm shot(shootDuration / static_cast<float>(count), shootDuration);
        for (int i = 0; i < count; ++i) {
            co_await shot.Next();
            Shoot(board, volley);
        }
        co_await Until([this] {
            return std::ranges::none_of(bullets,
                                        [](const auto& bullet) { return bullet && bullet->IsOut(); });
        });
        co_await Seconds(pause);
        if (player->IsMain()) shake.Play(*gunController);
        const PlasmaFlareBullet::Bombs row = *bombs;
        Rhythm blast(bombDuration / static_cast<float>(std::max<std::size_t>(row.size(), 1)), bombDuration);
        for (const auto& bomb : row) {
            co_await blast.Next();
            if (bomb && bomb->IsOut()) bomb->Explode();
        }
        if (currentSkillSet.hasProtectiveBarrier && !volley->zombiesKilled.empty())
            player->Immortal(kProtects, static_cast<int>(volley->zombiesKilled.size()));
    }

    void Shoot(Vec3 board, const std::shared_ptr<PlasmaVolley>& volley) {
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

    void EndLast() {
        playing.Stop();
        for (const auto& bullet : std::exchange(bullets, {}))
            if (bullet) bullet->End();
        const auto last = std::exchange(bombs, std::make_shared<PlasmaFlareBullet::Bombs>());
        for (const auto& bomb : *last)
            if (bomb) bomb->End();
    }

    TemplateRef plasmaBulletPrefab;
    Vec3 plasmaBulletSpawnPointOffset{1.2f, 0.2f, 0.5f};
    float bulletBoardMinDistance = 6, bulletBoardHalfWidth = 2.2f, bulletBoardHalfHeight = 1;
    float shootDuration = 1.2f, bombDuration = 1;
    ShakeCameraData shake;

    std::vector<Ref<PlasmaFlareBullet>> bullets;
    std::shared_ptr<PlasmaFlareBullet::Bombs> bombs = std::make_shared<PlasmaFlareBullet::Bombs>();
    bool left = false;
    RoutineHandle playing;
};
DESCRIBE(PlasmaFlareSkill, _skillSets, plasmaBulletPrefab, plasmaBulletSpawnPointOffset,
         bulletBoardMinDistance, bulletBoardHalfWidth, bulletBoardHalfHeight, shootDuration, bombDuration,
         shake)

}  // namespace Orvale
