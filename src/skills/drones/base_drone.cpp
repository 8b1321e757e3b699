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

// Seconds: how long Appear lasts, how long the drone flies to one patrol point, and how often the patrol
// points are chosen anew.
constexpr float APPEAR_TIME_MOVE = 2, PATROL_MOVE_TIME = 2, PATROL_UPDATE_INTERVAL = 3;
constexpr float PATROL_ANGLE = 30;            // degrees from the player's view to each patrol point
constexpr float PATROL_RANDOM_OFFSET = 0.5f;  // metres at most, so that the patrol points vary

Vec3 Clamped(Vec3 vector, float longest) {
    return vector.Length() > longest ? vector.Normalized() * longest : vector;
}

}  // namespace

void BaseDrone::Init(PlayerController& owner, const UpgradeDroneRecord& row) {
    player = owner;
    MoveSpeed = row.moveSpeed;
    MoveTime = row.moveTime;
    droneCooldownTime = row.delayTime;
    droneActiveTime = row.deployTime;
    const DroneConfig* config = ConfigManager::instance()->configDrone()->GetConfigByID(row.idItem);
    weapon->Arm({.player = player,
                 .damage = player->gun->damage * (1 + row.damage / 100),  // the row has per cent
                 .delayPerShot = row.deplayPerShot,
                 .LockRange = row.RadaRange,
                 .AttackRange = row.AttackRange,
                 .shotType = GunType{config ? config->shotType : 0}});
    if (config) UpdateSkin(*config);
}

DroneWeapon& BaseDrone::Weapon() const { return *weapon; }

void BaseDrone::UpdateSkin(const DroneConfig& config) const {
    const int skin = GameHub::instance()->userData->GetDroneDataIndex(&config);
    if (skin < 1) return;  // 0 or -1: without a skin, the drone keeps the look of its template
    for (const auto& mesh : Object().GetAllBelow<Solids>()) {
        // For example "Hunter_1/Turret_1": skin 1 of the drone Hunter, for the mesh of its turret.
        const auto path = Format("{0}_{1}/{2}_{1}", config.picName, skin, mesh->Object().Name());
        if (const auto look = BundleUtil::LoadDroneMaterial(path)) mesh->SetMaterial(look);
    }
}

// The change to CanActivate comes last, because DroneManager answers its event with ActivateDrone: the drone
// appears at once.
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

// ---- When the drone is in use: it appears, flies back after droneActiveTime, rests, and appears again

void BaseDrone::SwitchStatus(Status next) {
    if (status == Status::Activated && next != Status::Activated) Deactive();
    status = next;
    droneTimer = 0;
    if (next == Status::Cooldown) OnDroneCanCooldown();
    if (next == Status::CanActivate) OnDroneCanActivate();
    if (next == Status::Activated) OnDroneActivated();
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
    canAttack = false;
    hasGunOut = false;
    weapon->RemoveTarget();
    SetSmoke(true);
    SwitchBody(Body::Hide);
}

void BaseDrone::StepGun() {
    if (!hasGunOut) hasGunOut = canAttack && weapon->HasTargets();
    if (!hasGunOut) return;
    weapon->Attack(Time::Delta());
    if (const auto towardsTarget = weapon->LookDir()) lookDir = *towardsTarget;
}

void BaseDrone::SetSmoke(bool isSmoking) const {
    if (smoke) smoke->SetActive(isSmoking);
}

// ---- Where the drone flies

// A metre behind the player, at the height of the patrol points.
Vec3 BaseDrone::AppearPos() const {
    return player->Position() - player->Object().Forward().Flat() + Vec3::Up() * patrolHeight;
}

// Chooses both patrol points anew: in front of the player, to the left and to the right of his view. A point
// behind a wall is moved to the player's side of the wall.
void BaseDrone::PrepairPatrolPos() {
    constexpr float kBeforeWall = 1.25f;  // metres; if the wall is nearer, the point is behind the player
    const Vec3 eye = player->Position(), ahead = player->mainCamera->Object().Forward().Flat() * patrolLength;
    for (int i = 0; i < 2; ++i) {
        const Rotation aside = Rotation::AngleAxis(i == 0 ? -PATROL_ANGLE : PATROL_ANGLE, Vec3::Up());
        Vec3 point = eye + aside * ahead + Vec3::Up() * patrolHeight +
                     Random::InsideUnitSphere() * PATROL_RANDOM_OFFSET;
        const Vec3 fromEye = point - eye;
        if (const auto wall = Physics::Raycast(eye, fromEye, fromEye.Length(), DDefine::WallLayerMask))
            point = eye + fromEye.Normalized() * (wall->distance - kBeforeWall);
        patrolPos[i] = point;
    }
    countIntervalPatrol = Time::Now() + PATROL_UPDATE_INTERVAL;
}

void BaseDrone::GoToPatrolPos(int index) {
    currentPatrolIndexPos = index;
    targetPos = patrolPos[index];
}

// Draws 0 or 1: Random::Range leaves its upper limit out.
void BaseDrone::GoToRandomPatrolPos() { GoToPatrolPos(Random::Range(0, 2)); }

// When the drone touches something, it turns back to the other patrol point.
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
        GoToRandomPatrolPos();
    } else if (next == Body::Move) {
        countPatrolTime = PATROL_MOVE_TIME + Random::Value();  // up to a second longer
    }
}

// Appear goes on to Move. Move goes on to Idle when the weapon has no target, and Idle back to Move when it
// finds one. Deactive begins Hide, and ActivateDrone begins Appear. The searches aren't forced, so a weapon
// may keep the target that it has.
void BaseDrone::StepBody() {
    constexpr float kArrives = 0.2f;  // metres
    timer += Time::Delta();
    if (body == Body::Hide) {
        if (isParked) return;
        UpdateMovement();
        if (Distance(Position(), targetPos) >= kArrives) return;
        isParked = true;
        return SetPosition(HIDDEN_PLACE);
    }
    if (body == Body::Move && canAttack) weapon->FindTargets(/*isForced=*/false);
    if (body == Body::Move && staysInView) StayInView();
    UpdateMovement();
    if (body == Body::Appear) {
        if (timer > APPEAR_TIME_MOVE) SwitchBody(Body::Move);
    } else if (body == Body::Idle) {
        if (timer <= MoveTime) return;
        timer = 0;
        if (canAttack) weapon->FindTargets(/*isForced=*/false);
        if (!weapon->HasTargets() || !canAttack) return;
        GoToRandomPatrolPos();
        SwitchBody(Body::Move);
    } else {
        weapon->CheckZombieOutOfSign();
        const bool isTargetGone = weapon->IsTargetsInvalid();  // if so, the drone flies on at once
        if (!weapon->HasTargets()) return SwitchBody(Body::Idle);
        if (timer < countPatrolTime && !isTargetGone) return;
        GoToRandomPatrolPos();
        timer = 0;
    }
}

// Without a target, the drone looks where the player looks. When the player has turned so far that the drone
// is no longer in the middle of his view, it flies to a new patrol point on the same side as before.
void BaseDrone::StayInView() {
    const Vec3 ahead = player->mainCamera->Object().Forward().Flat();
    if (!weapon->LookDir()) lookDir = ahead;
    if (Angle(ahead, (Position() - player->Position()).Flat()) <= PATROL_ANGLE) return;
    PrepairPatrolPos();
    GoToPatrolPos(currentPatrolIndexPos);
}

// Speeds the drone up towards `targetPos`. The farther away this goal is, the quicker the drone gains speed,
// but beyond `MoveSpeed` metres the distance makes no difference. A drag like that of air brakes the drone,
// so that it stops at its goal.
void BaseDrone::UpdateMovement() {
    constexpr float kKeptSpeed = 0.95f;  // the part of the speed that is left after a sixtieth of a second
    const float seconds = Time::Delta();
    const Vec3 wish = Clamped(targetPos - Position(), MoveSpeed);
    velocity =
        Clamped(velocity * std::pow(kKeptSpeed, 60 * seconds) + wish * (Accleration * seconds), MoveSpeed);
    Lean(Object(), velocity, lookDir);
    SetPosition(Position() + velocity * seconds);
}

void BaseDrone::Lean(SceneObject& drone, Vec3 velocity, Vec3 lookDir) {
    constexpr float kMostTilt = 0.3f;  // metres that the top of a drone 1 m high leans over: about 17 degrees
    constexpr float kTiltBySpeed = 0.2f;  // what is added to the tilt for each metre a second
    constexpr float kTurnPace = 2;        // degrees a second, for each degree that is left to turn
    const Vec3 up = (Vec3::Up() + Clamped(velocity * kTiltBySpeed, kMostTilt)).Normalized();
    const Vec3 ahead = Lerp(drone.Forward(), lookDir.Normalized(), Clamp01(kTurnPace * Time::Delta()));
    drone.SetTurn(Rotation::Look(ahead - up * Dot(ahead, up), up));
}

}  // namespace Orvale
