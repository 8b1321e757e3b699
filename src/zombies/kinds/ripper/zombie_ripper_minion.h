#pragma once

#include "zombies/kinds/ripper/zombie_ripper_base.h"

namespace Orvale {

// A Ripper that is no boss. It attacks when the player aims at it and all of its eyes see him. The eyes
// charge for some seconds, and in this time the player can put out each of them by a shot.
class ZombieRipperMinion : public ZombieRipperBase {
    DESCRIBED(ZombieRipperBase)
public:
    static constexpr float LaserTime = 1.2f;  // seconds that the beams stay after the eyes have charged

    void OnBeHit(ZombiePart part, Vec3 hitPos, double damage) override;
    void PlayAnimBehit(ZombiePart part, AnimSkill skill) override;
    bool CheckGunAim() const;  // whether the player aims at this Ripper, or has just hit it

    // ---- Clips call these, too
    void PlayChargeSound() { chargeChannel = PlaySound(chargingSound); }
    void PlayAttackSound() { attackChannel = PlaySound(attackSound); }
    void StopChargeSound() { StopChannel(chargeChannel); }
    void StopAttackSound() { StopChannel(attackChannel); }

protected:
    virtual float LaserDelayTime() const { return 2; }     // seconds for which the eyes charge
    virtual float WanderDistance() const { return 8; }     // metres within which the player counts as near
    virtual float GetAttackInterval() const { return 4; }  // seconds from the start of one attack to the next
    virtual bool CanBehit() const { return true; }         // whether its eyes can be put out
    virtual bool IsLaserAttack() const { return true; }    // whether the current attack is one with the eyes

    void BuildUpdateInit() override;
    void ZombieUpdate() override;
    void StateAppear(StateMachine& machine, Phase phase) override;
    void StateMove(StateMachine& machine, Phase phase) override;
    void StateDead(StateMachine& machine, Phase phase) override;
    void WaitOtherZombies() override {}  // a Ripper never stops to let other enemies pass
    bool CanAttackPlayer() override { return IsRested() && CheckGunAim() && CheckEyes(); }

    // Whether the Ripper may attack again.
    bool IsRested() const { return restTimer <= 0 && !IsIn(ZombieState::Appear); }
    bool IsOnNearRange() const { return curDistanceToTarget <= WanderDistance(); }
    void BeginAttack();          // starts the time until the next attack
    void Charge(float seconds);  // lets all eyes charge, also those that were out; then they fire
    void EndAttack();            // a second later, the smoke on the eyes vanishes

private:
    void UpdateCharging();
    void UpdateFiring();
    RipperLaser* LaserOf(HitType type);
    engine::Routine<> HealEyes();  // see EndAttack

    engine::Ref<engine::Collider> aimCollider;  // the player aims at this Ripper if his aim meets this
    // ---- Countdowns in seconds
    float firingDelay = 0;      // until the eyes have charged
    float firingTimer = 0;      // until the beams vanish; runs only after the charging
    float restTimer = 0;        // until the Ripper may attack again
    float behitCheckTimer = 0;  // above 0, the player has just hit this Ripper, which counts as aiming at it

    int attackChannel = -1, chargeChannel = -1;  // the channels of the sounds; -1 while none plays
};

}  // namespace Orvale
