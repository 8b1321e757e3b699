#include "skills/drones/drone_spines.h"

#include <algorithm>

#include "battle/gameplay.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/physics.h"
#include "engine/render/solids.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(CaterpillarBullet, explosionFxPrefab)
DESCRIBE(DroneSpines, spines, shotFxs, bulletPrefab, meshes, glowNormCol, glowFocusCol)

// ---- The bullet

Routine<> CaterpillarBullet::Live() {
    constexpr float kLaunching = 0.3f, kLaunchPace = 0.4f, kTurns = 300, kStray = 1.2f;
    lastPlace = Position();
    const Vec3 aside = Position() + Object().Forward() * (speed * kLaunchPace * kLaunching);
    co_await Fly(aside, {.speed = speed * kLaunchPace});
    const Vec3 half = Lerp(Position(), target ? Targets::AimPoint(*target) : Position(), 0.5f);
    co_await Fly(half + Random::InsideUnitSphere() * kStray, {.speed = speed, .turns = kTurns, .most = 2});
    const ZombieHandle met = co_await Fly(target, {.speed = speed, .turns = kTurns, .most = 4});
    if (met) Hit(*met, 1, {.push = 0});
    Burst();
}

void CaterpillarBullet::OnFrame() {
    const Vec3 way = Position() - std::exchange(lastPlace, Position());
    if (!Physics::Raycast(Position() - way, way, way.Length(), DDefine::WallLayerMask)) return;
    Burst();
    End();
}

void CaterpillarBullet::Burst() const { launch->Gun().PoolSpawn(explosionFxPrefab, Position()); }

// ---- The weapon

void DroneSpines::OnArmed() {
    launch = std::make_shared<SkillLaunch>();
    launch->player = stats.player;
    launch->damage = stats.damage;
    volley.Stop();
    ShowFiring(false);
    SetColor(0);
}

void DroneSpines::FindTargets(bool isForced) {
    constexpr float kEvery = 0.25f;
    if (!isForced && Time::Now() < nextSearch) return;
    nextSearch = Time::Now() + kEvery;
    targets.clear();
    for (const auto& zombie : Targets::Spawned())
        if (!zombie->isDead() && !zombie->isBehindWall(Position()) &&
            (zombie->Position() - Gameplay::ZOMBIE_HIDDEN_PLACE).Flat() != Vec3{})
            targets.push_back(zombie);
    std::ranges::stable_sort(targets, {}, [this](const ZombieHandle& zombie) {
        return Distance(zombie->Position(), stats.player->Position());
    });
}

std::optional<Vec3> DroneSpines::LookDir() const {
    const auto first = std::ranges::find_if(targets, &ZombieHandle::IsAlive);
    return first == targets.end() ? std::nullopt : std::optional((*first)->Position() - Position());
}

void DroneSpines::Attack(float seconds) {
    if (!IsShotDue(seconds)) return;
    FindTargets(true);
    if (HasTargets()) volley = StartRoutine(Volley());
}

Routine<> DroneSpines::Volley() {
    constexpr float kWholeTime = 3, kAimTime = 1.425f, kBetweenSpines = 0.075f;
    const float pace = std::max(kWholeTime / stats.delayPerShot, 1.0f);
    Tween::Run(*this, 1, [this](float share) { SetColor(share); });
    co_await Seconds(kAimTime / pace);
    FindTargets(true);
    if (HasTargets()) {
        ShowFiring(true);
        for (int spine = 0; HasTargets() && spine < static_cast<int>(spines.size()); ++spine) {
            ShootSpine(spine);
            co_await Seconds(kBetweenSpines);
        }
        co_await Seconds((kWholeTime - 1.1f * kAimTime) / pace);
    }
    ShowFiring(false);
    Tween::Run(*this, 1, [this](float share) { SetColor(1 - share); });
}

void DroneSpines::ShootSpine(int spine) {
    const Vec3 place = spines.at(static_cast<std::size_t>(spine))->Position();
    for (int i = 0; i < 2 * shotPerGun; ++i) {
        const Vec3 side = Object().Right() * (i < shotPerGun ? 1.0f : -1.0f);
        launch->Spawn<CaterpillarBullet>(bulletPrefab, Stand(place + side * 0.3f, Rotation::Look(side)),
                                         GetNearRandom(), static_cast<float>(Random::Range(8, 10)));
    }
}

// Of the farther half only every other one.
ZombieHandle DroneSpines::GetNearRandom() const {
    const int count = static_cast<int>(targets.size()), first = Random::Range(0, count);
    const bool isNear = count < 2 || first < count / 2;
    return targets.at(static_cast<std::size_t>(isNear ? first : Random::Range(0, count)));
}

void DroneSpines::SetColor(float share) {
    for (const Ref<Solids>& mesh : meshes)
        mesh->OwnMaterial().Set("glow", Lerp(glowNormCol, glowFocusCol, Clamp01(share)));
}

void DroneSpines::ShowFiring(bool isFiring) {
    for (const Ref<SceneObject>& effect : shotFxs) effect->SetActive(isFiring);
}

}  // namespace Orvale
