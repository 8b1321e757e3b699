#include "zombies/kinds/ripper/zombie_ripper_minion.h"

#include <algorithm>

#include "engine/animation/animator.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "player/auto_aim_manager.h"
#include "player/player_controller.h"

namespace Orvale {

using engine::Time;

DESCRIBE(ZombieRipperMinion, aimCollider, PlayChargeSound, PlayAttackSound, StopChargeSound, StopAttackSound)

void ZombieRipperMinion::BuildUpdateInit() {
    ZombieRipperBase::BuildUpdateInit();
    firingTimer = firingDelay = restTimer = behitCheckTimer = 0;
}

void ZombieRipperMinion::StateAppear(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) PlayAppearSound();
    ZombieRipperBase::StateAppear(machine, phase);
}

void ZombieRipperMinion::StateMove(StateMachine& machine, Phase phase) {
    ZombieRipperBase::StateMove(machine, phase);
    if (phase == Phase::Enter) moveDelay = 0.1f;  // seconds before it sets out
}

void ZombieRipperMinion::StateDead(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        StopChargeSound();
        StopAttackSound();
        for (RipperLaser& laser : lasers) laser.Hide();
        RemoveDisabledFxs();
    }
    ZombieRipperBase::StateDead(machine, phase);
}

// ---- A laser attack: the eyes charge, fire once at the player, and the beams stay for a moment

bool ZombieRipperMinion::CheckGunAim() const {
    const PlayerController& player = *GameHub::instance()->player;
    const engine::SceneObject& eye = player.mainCamera->Object();
    return behitCheckTimer > 0 ||
           aimCollider->Raycast(eye.Position(), eye.Forward(), player.autoAimManager->lenghtTest);
}

void ZombieRipperMinion::BeginAttack() {
    restTimer = GetAttackInterval();
    SetIsInAttack(true);
}

void ZombieRipperMinion::Charge(float seconds) {
    firingDelay = seconds;
    firingTimer = LaserTime;
    for (RipperLaser& laser : lasers) {
        laser.IsEyeHit = false;
        laser.ShowLaser();
        laser.Update(GetLaserAimPos());
    }
}

void ZombieRipperMinion::EndAttack() { StartRoutine(HealEyes()); }

// Only takes the smoke off the eyes. The next attack lets them fire again.
engine::Routine<> ZombieRipperMinion::HealEyes() {
    co_await engine::Seconds(1);
    RemoveDisabledFxs();
}

void ZombieRipperMinion::ZombieUpdate() {
    if (GameHub::instance()->IsGameEnd()) return;
    ZombieRipperBase::ZombieUpdate();
    restTimer -= Time::Delta();
    behitCheckTimer -= Time::Delta();
    if (isDead()) return;
    if (firingDelay > 0)
        UpdateCharging();
    else if (firingTimer > 0)
        UpdateFiring();
}

void ZombieRipperMinion::UpdateCharging() {
    RotateTowardsPlayer(Time::Delta());
    for (RipperLaser& laser : lasers) {
        if (laser.IsEyeHit)
            laser.Hide();
        else
            laser.Update(GetLaserAimPos());
    }
    firingDelay -= Time::Delta();
    if (firingDelay > 0) return;

    RemoveDisabledFxs();
    StopChargeSound();
    for (RipperLaser& laser : lasers) {
        const auto burn = [this, &laser] {
            if (!laser.IsEyeHit && !isDead()) GameHub::instance()->player->BeHit(damage, ZOMBIE_TYPE(), this);
        };
        // The beam comes 0.55 seconds later.
        laser.Show({.showChargingImmediately = true, .hitAction = burn});
    }
    if (!std::ranges::all_of(lasers, &RipperLaser::IsEyeHit)) PlayAttackSound();
}

void ZombieRipperMinion::UpdateFiring() {
    firingTimer -= Time::Delta();
    const bool isOver = firingTimer <= 0;
    // Other enemies in the beams lose as much as the whole health of this Ripper, so most of them die.
    for (RipperLaser& laser : lasers) {
        if (isOver || laser.IsEyeHit)
            laser.Hide();
        else
            CheckZombieLaserHit(laser, /*dam=*/totalHP, GetLaserAimPos());
    }
    if (isOver) SetIsInAttack(false);
}

// ---- Hits

// The laser of the eye that was hit, or null for other hits.
RipperLaser* ZombieRipperMinion::LaserOf(HitType type) {
    const int eye = static_cast<int>(type) - static_cast<int>(HitType::RightEyeAttack);
    return eye >= 0 && eye < std::ssize(lasers) ? &lasers[static_cast<std::size_t>(eye)] : nullptr;
}

// During an attack, a hit on an eye puts that eye out. The Ripper breaks off the attack and flinches only
// when all of its eyes are out.
void ZombieRipperMinion::OnBeHit(ZombiePart part, Vec3 hitPos, double) {
    constexpr float kCountsAsAimedAt = 0.1f;  // seconds
    behitCheckTimer = kCountsAsAimedAt;
    // With ZombieState::Attack, whatever the real state is, the type tells which eye was hit.
    const HitType type = GetHitType(part, hitPos, ZombieState::Attack);
    RipperLaser* const laser = LaserOf(type);
    if (laser && !laser->IsEyeHit && IsInAttack() && CanBehit()) {
        laser->PlayDisableFx();
        laser->IsEyeHit = true;
        laser->Hide();
    }
    const bool isBlind = IsLaserAttack() && std::ranges::all_of(lasers, &RipperLaser::IsEyeHit);
    if (isBlind) StopAttackSound();
    if (IsInAttack() && !isBlind) return;
    animator->SetInt("HitType", static_cast<int>(type));
    Flinch();
}

// This makes the Ripper flinch at most once in a frame, because only the next frame makes the counter
// negative again.
void ZombieRipperMinion::PlayAnimBehit(ZombiePart, AnimSkill) {
    if (behitTimeCounter >= 0) return;
    behitTimeCounter = 0;
    CheckHitType(ZombiePart::BodyUpper, /*hitPos=*/{});  // for the body, the place doesn't matter
    Flinch();
}

}  // namespace Orvale
