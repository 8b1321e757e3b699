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

namespace {

// All scouts fight with the numbers of drone 1 at level 1, whatever they look like. The game's table has this
// row, so Live uses it without a check, and the check in Launch changes nothing.
const UpgradeDroneRecord* ScoutRow() {
    constexpr int kDrone = 1, kLevel = 1;
    return ConfigManager::instance()->configUpgradeDrone()->GetConfigByIdLevel(kDrone, kLevel);
}

}  // namespace

void UAVFireScout::Launch(SkillLaunch& launch) {
    constexpr float kAside = 1.5f, kAbove = 0.25f;  // metres from the player
    // The scouts of an earlier launch end.
    for (const auto& scout : FindAll<UAVFireScout>())
        if (scout->IsOut() && scout->launch->player == launch.player) scout->End();
    const SceneObject& player = launch.player->Object();
    const auto send = [&](const char* name, float side) {
        launch.Spawn<UAVFireScout>(
            BundleUtil::LoadGameObjectFromBundle("UAVFireScout", name),
            SpawnPlace(player.Position() + player.Right() * side + Vec3::Up() * kAbove, player.Turn()));
    };
    const UpgradeDroneRecord* row = ScoutRow();
    launch.damage = launch.Gun().damage * (1 + (row ? row->damage : 0) / 100);  // the row has per cent
    send("UAVHunter", kAside);
    constexpr const char* kScoutOfDrone[] = {"UAVCyclop", "UAVHunter", "UAVCaterpillar"};  // drones 1 to 3
    // A player who has a drone gets a second scout. It always looks like the drone of the user's own player.
    const DroneConfig* drone = DroneManager::Of(*launch.player) ? DroneManager::MainPlayerDrone() : nullptr;
    if (drone && drone->idItem >= 1 && drone->idItem <= 3) send(kScoutOfDrone[drone->idItem - 1], -kAside);
}

Routine<> UAVFireScout::Live() {
    constexpr float kClimbs = -6.5f;    // degrees; below 0 is upwards
    constexpr float kStartSpeed = 7;    // metres a second
    constexpr float kAttackRange = 80;  // metres
    const UpgradeDroneRecord& row = *ScoutRow();
    SetTurn(Rotation::Euler(kClimbs, Object().Angles().y, 0));
    rootDir = Object().Forward();
    lookDir = rootDir;
    lastPlace = Position();
    MoveSpeed = kStartSpeed;
    step = Step::Glides;
    trail->SetActive(false);
    weapon->Arm({.player = launch->player,
                 .damage = launch->damage,
                 .delayPerShot = row.deplayPerShot,
                 .LockRange = row.RadaRange,
                 .AttackRange = kAttackRange});
    co_await Seconds(launch->gunSkills.uavFireScoutShootDuration);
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

// The scout gets slower and slower. Before a wall it stops.
void UAVFireScout::Glide() {
    constexpr float kSlowsBy = 3;       // metres a second, each second
    constexpr float kLeast = 0.5f;      // metres a second
    constexpr float kKeepsAway = 0.8f;  // metres from a wall
    MoveSpeed = std::max(MoveSpeed - kSlowsBy * Time::Delta(), kLeast);
    if (Physics::Raycast(Position(), rootDir, kKeepsAway, DDefine::WallLayerMask)) step = Step::Hovers;
    BaseDrone::Lean(Object(), rootDir * MoveSpeed, lookDir);
    SetPosition(Position() + rootDir * (MoveSpeed * Time::Delta()));
}

void UAVFireScout::Shoot() {
    weapon->FindTargets(/*isForced=*/false);  // the weapon may keep the target that it has
    weapon->Attack(Time::Delta());
    if (const auto towardsTarget = weapon->LookDir()) lookDir = *towardsTarget;
}

// ---- The dive

// The farthest enemy whom the player's gun has in view, else the farthest of all.
ZombieHandle UAVFireScout::Farthest() const {
    constexpr float kInView = 30, kAnywhere = 360;  // degrees
    const ZombiePoolManager& enemies = *ZombiePoolManager::Instance();
    const auto seen = enemies.GetFarestZombie(launch->Gun().Object(), kInView);
    return seen ? seen : enemies.GetFarestZombie(Object(), kAnywhere);
}

// Dives at one enemy after another until the scout reaches one alive. If no enemy is there, the scout flies
// about slowly for a few seconds and then gives up.
Routine<> UAVFireScout::Chase() {
    constexpr float kGains = 2.5f;         // each second the scout gains this many times its present speed
    constexpr float kGivesUpAfter = 3.5f;  // seconds
    const float until = Time::Now() + kGivesUpAfter;
    for (;;) {
        const ZombieHandle victim = Farthest();
        if (victim) {
            const ZombieHandle met = co_await Fly(victim, {.speed = idleSpeed, .gains = kGains});
            if (met) co_return;
        } else {
            if (Time::Now() >= until) co_return;
            co_await Fly(Position() + Random::InsideUnitSphere(), {.speed = 1, .maxSeconds = 0.5f});
        }
    }
}

// Runs in each frame of the dive, while Chase moves the scout. If the scout meets a wall, or an object that
// an enemy has thrown, the scout explodes there. A thrown object is hit, too, and no card of the player makes
// this hit stronger (`powerFirstBullet`).
void UAVFireScout::Dive() {
    constexpr float kMeets = 3;                // metres from a thrown object
    const Vec3 step = Position() - lastPlace;  // the way since the last frame, not the member `step`
    lastPlace = Position();
    bool isOver =
        Physics::Raycast(Position() - step, step, step.Length(), DDefine::WallLayerMask).has_value();
    // The loop goes over a copy, because Behit can remove the thrown object from the list.
    for (const auto& thrown : std::vector(OBThrowByZombie::CurActivated())) {
        if (!thrown || Distance(thrown->obThrow->Position(), Position()) >= kMeets) continue;
        thrown->Behit(thrown->obThrow->Position(), launch->damage, DamageType::Normal, /*target=*/nullptr,
                      /*powerFirstBullet=*/false);
        isOver = true;
    }
    if (!isOver) return;
    Explode();
    End();  // Live is still running, and would let the scout fly on
}

void UAVFireScout::Explode() {
    constexpr float kFrequency = 1, kAmplitude = 0.1f, kSeconds = 2;  // how the camera shakes
    const Curve dyingAway = Curve::Linear(1, 0);
    const GunController& gun = launch->Gun();
    gun.CameraController->StopShaking();
    gun.CameraController->StartShakeCamera(kFrequency, kAmplitude, kSeconds, /*frequencyCurve=*/dyingAway,
                                           /*amplitudeCurve=*/dyingAway,
                                           /*loop=*/false);
    launch->Gun().PoolSpawn(explosion, Position());
    // The explosion counts as a headshot on each enemy.
    Hit(Targets::InBall(Position(), aoeOfExplosion), launch->gunSkills.uavFireScoutDmgRate,
        {.part = ZombiePart::Head});
}

}  // namespace Orvale
