#pragma once

#include "zombies/kinds/ripper/zombie_ripper_base.h"

namespace Orvale {

// A Ripper that fires when the player aims at it. Its eyes charge first, and each can be put out meanwhile.
class ZombieRipperMinion : public ZombieRipperBase {
    DESCRIBED(ZombieRipperBase)
public:
    static constexpr float LaserTime = 1.2f;

    void OnBeHit(ZombiePart part, Vec3 hitPos, double damage) override;
    void PlayAnimBehit(ZombiePart part, AnimSkill skill) override;
    bool CheckGunAim() const;

    // ---- Also for its clips
    void PlayChargeSound() { chargeChannel = PlaySound(chargingSound); }
    void PlayAttackSound() { attackChannel = PlaySound(attackSound); }
    void StopChargeSound() { StopChannel(chargeChannel); }
    void StopAttackSound() { StopChannel(attackChannel); }

protected:
    virtual float LaserDelayTime() const { return 2; }
    virtual float WanderDistance() const { return 8; }
    virtual float GetAttackInterval() const { return 4; }
    virtual bool CanBehit() const { return true; }  // in the eyes
    virtual bool IsLaserAttack() const { return true; }

    void BuildUpdateInit() override;
    void ZombieUpdate() override;
    void StateAppear(StateMachine& machine, Phase phase) override;
    void StateMove(StateMachine& machine, Phase phase) override;
    void StateDead(StateMachine& machine, Phase phase) override;
    void WaitOtherZombies() override {}
    bool CanAttackPlayer() override { return IsRested() && CheckGunAim() && CheckEyes(); }

    bool IsRested() const { return restTimer <= 0 && !IsIn(ZombieState::Appear); }
    bool IsOnNearRange() const { return curDistanceToTarget <= WanderDistance(); }
    void BeginAttack();
    void Charge(float seconds);
    void EndAttack();

private:
    void UpdateCharging();
    void UpdateFiring();
    RipperLaser* LaserOf(HitType type);
    engine::Routine<> HealEyes();

    engine::Ref<engine::Collider> aimCollider;
    float firingDelay = 0, firingTimer = 0;  // what is left of charging, and of firing after that
    float restTimer = 0;                     // until its next attack
    float behitCheckTimer = 0;               // after a hit it counts as aimed at
    int attackChannel = -1, chargeChannel = -1;
};

}  // namespace Orvale
