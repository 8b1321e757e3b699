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
    stats.player->OnMainBeHit.Remove(this, &DroneTurret::OnPlayerHit);
    stats.player->OnMainBeHit.Add(this, &DroneTurret::OnPlayerHit);
}

void DroneTurret::OnDestroy() {
    if (stats.player) stats.player->OnMainBeHit.Remove(this, &DroneTurret::OnPlayerHit);
}

// While it aims at a boss it goes on looking, and turns to whoever is nearer by then.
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
        const Vec3 way = AimPoint() - gunOb->Position(), forward = gunOb->Forward();
        TurnTo(way);
        const bool hasReach = target->IsBossType() && !spareFarBosses;
        if (!hasReach && Distance(gunOb->Position(), target->Position()) > stats.AttackRange) return;
        if (Angle(forward, way) > fireCone) return;
    }
    if (timerGun < stats.delayPerShot) return;
    timerGun = 0;
    if (target) Shoot();
}

// Up and down; the drone itself turns to the sides.
void DroneTurret::TurnTo(Vec3 way) {
    constexpr float kSideward = 30, kUpright = 84;  // degrees
    constexpr float kPace = 4;                      // so many times the way that is left to turn, in a second
    if (Angle(Object().Forward(), way) >= kSideward) return;
    const Vec3 right = gun->Right(), level = (way - right * Dot(way, right)).Normalized();
    const Vec3 next = Lerp(gun->Forward(), level, Clamp01(kPace * Time::Delta()));
    if (Angle(next, Object().Up()) >= kUpright) gun->SetTurn(Rotation::Look(next, Object().Up()));
}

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
    stats.player->gun->PoolSpawn(fxBulletHit, aim);
}

}  // namespace Orvale
