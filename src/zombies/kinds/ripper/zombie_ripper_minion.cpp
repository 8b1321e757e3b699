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
    if (phase == Phase::Enter) moveDelay = 0.1f;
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

// ---- A laser attack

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
    for (RipperLaser& laser : lasers) laser.IsEyeHit ? laser.Hide() : laser.Update(GetLaserAimPos());
    if ((firingDelay -= Time::Delta()) > 0) return;

    RemoveDisabledFxs();
    StopChargeSound();
    for (RipperLaser& laser : lasers) {
        const auto burn = [this, &laser] {
            if (!laser.IsEyeHit && !isDead()) GameHub::instance()->player->BeHit(damage, ZOMBIE_TYPE(), this);
        };
        laser.Show({.showChargingImmediately = true, .hitAction = burn});
    }
    if (!std::ranges::all_of(lasers, &RipperLaser::IsEyeHit)) PlayAttackSound();
}

void ZombieRipperMinion::UpdateFiring() {
    const bool isOver = (firingTimer -= Time::Delta()) <= 0;
    for (RipperLaser& laser : lasers)
        isOver || laser.IsEyeHit ? laser.Hide() : CheckZombieLaserHit(laser, totalHP, GetLaserAimPos());
    if (isOver) SetIsInAttack(false);
}

// ---- Hits

RipperLaser* ZombieRipperMinion::LaserOf(HitType type) {
    const int eye = static_cast<int>(type) - static_cast<int>(HitType::RightEyeAttack);
    return eye >= 0 && eye < std::ssize(lasers) ? &lasers[static_cast<std::size_t>(eye)] : nullptr;
}

void ZombieRipperMinion::OnBeHit(ZombiePart part, Vec3 hitPos, double) {
    behitCheckTimer = 0.1f;
    const HitType type = GetHitType(part, hitPos, ZombieState::Attack);
    if (RipperLaser* laser = LaserOf(type); laser && !laser->IsEyeHit && IsInAttack() && CanBehit()) {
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

void ZombieRipperMinion::PlayAnimBehit(ZombiePart, AnimSkill) {
    if (behitTimeCounter >= 0) return;
    behitTimeCounter = 0;
    CheckHitType(ZombiePart::BodyUpper, {});
    Flinch();
}

}  // namespace Orvale
