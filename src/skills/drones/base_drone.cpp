#include "skills/drones/base_drone.h"

#include <cmath>

#include "config/config_manager.h"
#include "config/tables/gear/config_drone.h"
#include "config/tables/gear/config_upgrade_drone.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/solids.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "game/user_data.h"
#include "guns/gun_controller.h"
#include "loading/bundle_util.h"
#include "player/player_controller.h"
#include "skills/drones/drone_weapon.h"

namespace Orvale {

using namespace engine;

DESCRIBE(BaseDrone, weapon, smoke, Accleration, patrolHeight, patrolLength, staysInView)

namespace {

constexpr float APPEAR_TIME_MOVE = 2, PATROL_MOVE_TIME = 2, PATROL_UPDATE_INTERVAL = 3;  // seconds
constexpr float PATROL_ANGLE = 30;                                                       // degrees
constexpr float PATROL_RANDOM_OFFSET = 0.5f;                                             // metres

Vec3 Clamped(Vec3 way, float length) { return way.Length() > length ? way.Normalized() * length : way; }

}  // namespace

void BaseDrone::Init(PlayerController& owner, const UpgradeDroneRecord& row) {
    player = owner;
    MoveSpeed = row.moveSpeed, MoveTime = row.moveTime;
    droneCooldownTime = row.delayTime, droneActiveTime = row.deployTime;
    const DroneConfig* config = ConfigManager::instance()->configDrone()->GetConfigByID(row.idItem);
    weapon->Arm({.player = player,
                 .damage = player->gun->damage * (1 + row.damage / 100),
                 .delayPerShot = row.deplayPerShot,
                 .LockRange = row.RadaRange,
                 .AttackRange = row.AttackRange,
                 .shotType = GunType{config ? config->shotType : 0}});
    if (config) UpdateSkin(*config);
}

DroneWeapon& BaseDrone::Weapon() const { return *weapon; }

// Index 0 is its own look.
void BaseDrone::UpdateSkin(const DroneConfig& config) const {
    const int skin = GameHub::instance()->userData->GetDroneDataIndex(&config);
    if (skin < 1) return;
    for (const auto& mesh : Object().GetAllBelow<Solids>())
        if (const auto look = BundleUtil::LoadDroneMaterial(
                Format("{0}_{1}/{2}_{1}", config.picName, skin, mesh->Object().Name())))
            mesh->SetMaterial(look);
}

void BaseDrone::OnSceneStart() {
    SwitchBody(Body::Hide);
    SetSmoke(true);
    SwitchStatus(Status::CanActivate);
}

void BaseDrone::OnFrame() {
    if (!player || GameHub::instance()->IsGameEnd()) return;
    StepStatus();
    StepBody();
    StepGun();
    if (canAttack && Time::Now() > countIntervalPatrol) PrepairPatrolPos();
}

// ---- When it is out

void BaseDrone::SwitchStatus(Status next) {
    if (status == Status::Activated && next != Status::Activated) Deactive();
    status = next;
    droneTimer = 0;
    (next == Status::Cooldown      ? OnDroneCanCooldown
     : next == Status::CanActivate ? OnDroneCanActivate
                                   : OnDroneActivated)();
}

void BaseDrone::StepStatus() {
    droneTimer += Time::Delta();
    if (status == Status::Cooldown && droneTimer > droneCooldownTime) SwitchStatus(Status::CanActivate);
    if (status == Status::Activated && droneTimer > droneActiveTime) SwitchStatus(Status::Cooldown);
}

void BaseDrone::ActivateDrone() {
    SwitchStatus(Status::Activated);
    PrepairPatrolPos();
    canAttack = true;
    SetSmoke(false);
    SwitchBody(Body::Appear);
}

void BaseDrone::Deactive() {
    canAttack = hasGunOut = false;
    weapon->RemoveTarget();
    SetSmoke(true);
    SwitchBody(Body::Hide);
}

void BaseDrone::StepGun() {
    if (!hasGunOut) hasGunOut = canAttack && weapon->HasTargets();
    if (!hasGunOut) return;
    weapon->Attack(Time::Delta());
    if (const auto way = weapon->LookDir()) lookDir = *way;
}

void BaseDrone::SetSmoke(bool isSmoking) const {
    if (smoke) smoke->SetActive(isSmoking);
}

// ---- Where it flies

Vec3 BaseDrone::AppearPos() const {
    return player->Position() - player->Object().Forward().Flat() + Vec3::Up() * patrolHeight;
}

void BaseDrone::PrepairPatrolPos() {
    constexpr float kBeforeWall = 1.25f;  // metres
    const Vec3 eye = player->Position(), ahead = player->mainCamera->Object().Forward().Flat() * patrolLength;
    for (int i = 0; i < 2; ++i) {
        const Rotation aside = Rotation::AngleAxis(i == 0 ? -PATROL_ANGLE : PATROL_ANGLE, Vec3::Up());
        Vec3 point = eye + aside * ahead + Vec3::Up() * patrolHeight +
                     Random::InsideUnitSphere() * PATROL_RANDOM_OFFSET;
        const Vec3 way = point - eye;
        if (const auto wall = Physics::Raycast(eye, way, way.Length(), DDefine::WallLayerMask))
            point = eye + way.Normalized() * (wall->distance - kBeforeWall);
        patrolPos[i] = point;
    }
    countIntervalPatrol = Time::Now() + PATROL_UPDATE_INTERVAL;
}

void BaseDrone::GoAnywhere() { GoToPatrolPos(Random::Range(0, 2)); }

void BaseDrone::OnTriggerEnter(Collider&) {
    if (body == Body::Idle || body == Body::Move) GoToPatrolPos(1 - currentPatrolIndexPos);
}

void BaseDrone::SwitchBody(Body next) {
    body = next;
    timer = 0;
    if (next == Body::Hide) {
        if (isParked)
            SetPosition(HIDDEN_PLACE);
        else
            targetPos = AppearPos();
    } else if (next == Body::Appear) {
        isParked = false;
        Object().SetPlace(AppearPos(), Rotation::Look(player->Object().Forward()));
        GoAnywhere();
    } else if (next == Body::Move) {
        countPatrolTime = PATROL_MOVE_TIME + Random::Value();
    }
}

void BaseDrone::StepBody() {
    timer += Time::Delta();
    if (body == Body::Hide) {
        if (isParked) return;
        UpdateMovement();
        if (Distance(Position(), targetPos) >= 0.2f) return;
        isParked = true;
        return SetPosition(HIDDEN_PLACE);
    }
    if (body == Body::Move && canAttack) weapon->FindTargets(false);
    if (body == Body::Move && staysInView) StayInView();
    UpdateMovement();
    if (body == Body::Appear) {
        if (timer > APPEAR_TIME_MOVE) SwitchBody(Body::Move);
    } else if (body == Body::Idle) {
        if (timer <= MoveTime) return;
        timer = 0;
        if (canAttack) weapon->FindTargets(false);
        if (!weapon->HasTargets() || !canAttack) return;
        GoAnywhere();
        SwitchBody(Body::Move);
    } else {
        weapon->CheckZombieOutOfSign();
        const bool isTargetGone = weapon->IsTargetsInvalid();
        if (!weapon->HasTargets()) return SwitchBody(Body::Idle);
        if (timer < countPatrolTime && !isTargetGone) return;
        GoAnywhere();
        timer = 0;
    }
}

void BaseDrone::StayInView() {
    const Vec3 ahead = player->mainCamera->Object().Forward().Flat();
    if (!weapon->LookDir()) lookDir = ahead;
    if (Angle(ahead, (Position() - player->Position()).Flat()) <= PATROL_ANGLE) return;
    PrepairPatrolPos();
    GoToPatrolPos(currentPatrolIndexPos);
}

// It leans the way that it flies.
void BaseDrone::UpdateMovement() {
    const float seconds = Time::Delta();
    const Vec3 wish = Clamped(targetPos - Position(), MoveSpeed);
    velocity = Clamped(velocity * std::pow(0.95f, 60 * seconds) + wish * (Accleration * seconds), MoveSpeed);
    Lean(Object(), velocity, lookDir);
    SetPosition(Position() + velocity * seconds);
}

void BaseDrone::Lean(SceneObject& drone, Vec3 velocity, Vec3 lookDir) {
    const Vec3 up = (Vec3::Up() + Clamped(velocity * 0.2f, 0.3f)).Normalized();
    const Vec3 ahead = Lerp(drone.Forward(), lookDir.Normalized(), Clamp01(2 * Time::Delta()));
    drone.SetTurn(Rotation::Look(ahead - up * Dot(ahead, up), up));
}

}  // namespace Orvale
