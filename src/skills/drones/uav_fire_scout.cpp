#include "skills/drones/uav_fire_scout.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/gear/config_drone.h"
#include "config/tables/gear/config_upgrade_drone.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "loading/bundle_util.h"
#include "player/camera_controller.h"
#include "player/player_controller.h"
#include "skills/drones/base_drone.h"
#include "skills/drones/drone_manager.h"
#include "skills/drones/drone_weapon.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(UAVFireScout, weapon, trail, explosion, aoeOfExplosion, idleSpeed)

void UAVFireScout::Launch(SkillLaunch& launch) {
    for (const auto& scout : FindAll<UAVFireScout>())
        if (scout->IsOut() && scout->launch->player == launch.player) scout->End();
    const SceneObject& player = launch.player->Object();
    const auto send = [&](const char* name, float side) {
        launch.Spawn<UAVFireScout>(
            BundleUtil::LoadGameObjectFromBundle("UAVFireScout", name),
            Stand(player.Position() + player.Right() * side + Vec3::Up() * 0.25f, player.Turn()));
    };
    const UpgradeDroneRecord* row = ConfigManager::instance()->configUpgradeDrone()->GetConfigByIdLevel(1, 1);
    launch.damage = launch.Gun().damage * (1 + (row ? row->damage : 0) / 100);
    send("UAVHunter", 1.5f);
    constexpr const char* kOfDrone[] = {"UAVCyclop", "UAVHunter", "UAVCaterpillar"};
    const DroneConfig* own = DroneManager::Of(*launch.player) ? DroneManager::MainPlayerDrone() : nullptr;
    if (own && own->idItem >= 1 && own->idItem <= 3) send(kOfDrone[own->idItem - 1], -1.5f);
}

Routine<> UAVFireScout::Live() {
    constexpr float kClimbs = -6.5f;  // degrees
    const UpgradeDroneRecord& row =
        *ConfigManager::instance()->configUpgradeDrone()->GetConfigByIdLevel(1, 1);
    SetTurn(Rotation::Euler(kClimbs, Object().Angles().y, 0));
    rootDir = lookDir = Object().Forward();
    lastPlace = Position();
    MoveSpeed = 7;
    step = Step::Glides;
    trail->SetActive(false);
    weapon->Arm({.player = launch->player,
                 .damage = launch->damage,
                 .delayPerShot = row.deplayPerShot,
                 .LockRange = row.RadaRange,
                 .AttackRange = 80});
    co_await Seconds(launch->skin.uavFireScoutShootDuration);
    step = Step::Dives;
    trail->SetActive(true);
    co_await Chase();
    Explode();
}

void UAVFireScout::OnFrame() {
    if (step == Step::Dives) return Dive();
    if (step == Step::Glides) Glide();
    Shoot();
}

// It slows down, and hangs in the air before whatever is in its way.
void UAVFireScout::Glide() {
    constexpr float kSlowsBy = 3, kLeast = 0.5f, kKeepsAway = 0.8f;
    MoveSpeed = std::max(MoveSpeed - kSlowsBy * Time::Delta(), kLeast);
    if (Physics::Raycast(Position(), rootDir, kKeepsAway, DDefine::WallLayerMask)) step = Step::Hovers;
    BaseDrone::Lean(Object(), rootDir * MoveSpeed, lookDir);
    SetPosition(Position() + rootDir * (MoveSpeed * Time::Delta()));
}

void UAVFireScout::Shoot() {
    weapon->FindTargets(false);
    weapon->Attack(Time::Delta());
    if (const auto way = weapon->LookDir()) lookDir = *way;
}

// ---- The dive

ZombieHandle UAVFireScout::Farthest() const {
    constexpr float kInView = 30, kAnywhere = 360;
    const ZombiePoolManager& enemies = *ZombiePoolManager::Instance();
    const auto seen = enemies.GetFarestZombie(launch->Gun().Object(), kInView);
    return seen ? seen : enemies.GetFarestZombie(Object(), kAnywhere);
}

// With nobody left it wanders a while.
Routine<> UAVFireScout::Chase() {
    constexpr float kGains = 2.5f, kGivesUpAfter = 3.5f;
    const float until = Time::Now() + kGivesUpAfter;
    for (;;) {
        const ZombieHandle victim = Farthest();
        if (victim) {
            const ZombieHandle met = co_await Fly(victim, {.speed = idleSpeed, .gains = kGains});
            if (met) co_return;
        } else {
            if (Time::Now() >= until) co_return;
            co_await Fly(Position() + Random::InsideUnitSphere(), {.speed = 1, .most = 0.5f});
        }
    }
}

// Walls end it, and what enemies throw.
void UAVFireScout::Dive() {
    constexpr float kMeets = 3;
    const Vec3 way = Position() - std::exchange(lastPlace, Position());
    bool isOver = Physics::Raycast(Position() - way, way, way.Length(), DDefine::WallLayerMask).has_value();
    for (const auto& thrown : std::vector(OBThrowByZombie::CurActivated())) {
        if (!thrown || Distance(thrown->obThrow->Position(), Position()) >= kMeets) continue;
        thrown->Behit(thrown->obThrow->Position(), launch->damage, DamageType::Normal, nullptr, false);
        isOver = true;
    }
    if (!isOver) return;
    Explode();
    End();
}

void UAVFireScout::Explode() {
    const GunController& gun = launch->Gun();
    gun.CameraController->StopShaking();
    gun.CameraController->StartShakeCamera(1, 0.1f, 2, Curve::Linear(1, 0), Curve::Linear(1, 0), false);
    launch->Gun().PoolSpawn(explosion, Position());
    Hit(Targets::InBall(Position(), aoeOfExplosion), launch->skin.uavFireScoutDmgRate,
        {.part = ZombiePart::Head});
}

}  // namespace Orvale
