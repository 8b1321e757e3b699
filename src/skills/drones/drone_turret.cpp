#include "skills/drones/drone_turret.h"

#include "battle/fast_collider.h"
#include "battle/gameplay.h"
#include "effects/particle_effects.h"
#include "engine/core/time.h"
#include "engine/render/particle_system.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(DroneTurret, gun, gunOb, flash, fireCone, spareFarBosses, defendsPlayer, fxBulletHit)

void DroneTurret::OnArmed() {
    RemoveTarget();
    if (!defendsPlayer || !stats.player->IsMain()) return;
    stats.player->OnMainBeHit.Remove(this, &DroneTurret::OnPlayerHit);  // the weapon may be armed again
    stats.player->OnMainBeHit.Add(this, &DroneTurret::OnPlayerHit);
}

void DroneTurret::OnDestroy() {
    if (stats.player) stats.player->OnMainBeHit.Remove(this, &DroneTurret::OnPlayerHit);
}

// The gun keeps its target until he is dead, unless the search is forced. If the target is a boss, each
// search chooses anew, because other enemies who are near or have hit the player come first.
void DroneTurret::FindTargets(bool isForced) {
    if (target && !target->isDead() && !isForced && !target->IsBossType()) return;
    target = Gameplay::instance()->FindDroneTargetZombie(*stats.player, stats.LockRange);
}

bool DroneTurret::IsTargetsInvalid() const { return target && target->isDead(); }

void DroneTurret::CheckZombieOutOfSign() {
    constexpr float kEvery = 0.1f;  // seconds
    if (!target || Time::Now() < lasttimecheck) return;
    lasttimecheck = Time::Now() + kEvery;
    if (target->isBehindWall(Object())) RemoveTarget();
}

Vec3 DroneTurret::AimPoint() const {
    return target->headCollider ? target->headCollider->Position() : target->HeadPosition();
}

std::optional<Vec3> DroneTurret::LookDir() const {
    return target ? std::optional(AimPoint() - gunOb->Position()) : std::nullopt;
}

void DroneTurret::Attack(float seconds) {
    timerGun += seconds;
    if (target && target->isDead()) RemoveTarget();
    if (target) {
        const Vec3 towardsTarget = AimPoint() - gunOb->Position();
        const Vec3 forward = gunOb->Forward();
        TurnTo(towardsTarget);
        const bool ignoresRange = target->IsBossType() && !spareFarBosses;
        if (!ignoresRange && Distance(gunOb->Position(), target->Position()) > stats.AttackRange) return;
        if (Angle(forward, towardsTarget) > fireCone) return;
    }
    if (timerGun < stats.delayPerShot) return;
    timerGun = 0;  // also without a target, so the first shot at a new target may be delayed
    if (target) Shoot();
}

// Turns the gun up or down. To the sides, the whole drone turns, and the gun waits until the drone roughly
// faces the target.
void DroneTurret::TurnTo(Vec3 towardsTarget) {
    constexpr float kFaces = 30;             // degrees from the drone's front
    constexpr float kNearestToUpright = 84;  // degrees from the drone's top: the gun can hardly aim upwards
    constexpr float kPace = 4;               // degrees a second, for each degree that is left to turn
    if (Angle(Object().Forward(), towardsTarget) >= kFaces) return;
    const Vec3 right = gun->Right();
    const Vec3 withoutSide = (towardsTarget - right * Dot(towardsTarget, right)).Normalized();
    const Vec3 next = Lerp(gun->Forward(), withoutSide, Clamp01(kPace * Time::Delta()));
    if (Angle(next, Object().Up()) >= kNearestToUpright) gun->SetTurn(Rotation::Look(next, Object().Up()));
}

// The HUD finds out what the shot hits, as for the player's guns. During this call, `hitSource`
// tells the HUD that the trail begins at this muzzle.
void DroneTurret::Shoot() {
    const auto hud = MainUIEvent::Current();
    if (!hud) return;
    const Vec3 aim = AimPoint();
    if (const auto& effects = ParticleEffects::instance())
        effects->effBulletTrailDrone->SetPlace(gunOb->Position(), gunOb->Turn());
    MainUIEvent::hitSource() = gunOb;
    hud->FireDoneEventByOther(*stats.player, *gunOb, aim, stats.damage, stats.shotType, this);
    MainUIEvent::hitSource() = nullptr;
    flash->Play();
    stats.player->gun->PoolSpawn(fxBulletHit, aim);  // at the target's head, whatever the shot has hit
}

}  // namespace Orvale
