#pragma once

#include "zombies/classic/zombie_walk_minion.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// The elite spitter breathes fire at the player for some seconds. Before his first breath he rages. Usual
// hits don't interrupt a breath; only enough damage at a time does.
class ZombieEliteSpitter final : public ZombieWalkMinion {
    DESCRIBED(ZombieWalkMinion)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::EliteSpitter; }
    float BASE_OFFSET() const override { return 0.075f; }  // metres above the ground

    // Whether the damage since his last flinch is enough to make him flinch now. While he doesn't breathe
    // fire, any hit is enough.
    bool CanCancelAttack() const {
        return !IsIn(ZombieState::Attack) || life.receivedDamage >= life.cancelAttackHP;
    }
    void OnBeHit(ZombiePart part, Vec3 hitPos, double damage) override;
    // Plays his reaction to a skill, without the state in which he flinches.
    void PlayAnimBehitNoneCutStateBehit(ZombiePart part, AnimSkill skill) override;
    void LockZombieInDuration(float seconds, Unlocked callback, bool useStun,
                              const ObjectRef& stunEffect) override;
    void StartAttack();  // lights the flame; an event in the clip of the attack calls this

private:
    // The values that are reset for each life.
    struct Life {
        double cancelAttackHP = 0;                // the damage that interrupts a breath
        double receivedDamage = 0;                // since he last flinched
        ZombiePart behitPart = ZombiePart::None;  // the part whose hit made him flinch
        float delayAttackTime = 0;                // seconds until he may attack again
        float angryTime = 0, attackTime = 0;      // seconds that are left of his rage and of his breath
        bool wasAngry = false;                    // whether he has raged
        bool canAttack = false;                   // whether the clip may still light the flame of this attack
    };

    void Enter(AppearanceType appType) override;
    void InitStateMachine() override;
    void OnStateChangeHandler(StateMachine& machine) override;
    void StateAngry(StateMachine& machine, Phase phase);
    void StateAttack(StateMachine& machine, Phase phase) override;
    void StateBeHit(StateMachine& machine, Phase phase) override;
    bool RestsInIdle() override;  // whether he pauses after a flinch
    bool TurnsBeforeJump() const override { return false; }
    bool CanRagdoll() override { return false; }
    bool CanAttackPlayer() override { return curDistanceToTarget <= attackRange; }
    ZombieState AttackState() const override {
        return life.wasAngry ? ZombieState::Attack : ZombieState::Howl;
    }

    void TriggerAnimator(ZombieState state) override;
    void TriggerMove() override;
    void TriggerBehit() override;

    void Play(const std::string& sound, bool loop) {
        PlaySound(sound, /*pitch=*/1, loop, /*fadeDuration=*/0, /*volume=*/1, /*priority=*/0,
                  /*forcePlay=*/false, /*delay=*/0);
    }
    void StartAngry();
    void StopAngry();
    void StopAttack();
    engine::Routine<> Burn();

    float attackRange = 5;                        // metres
    float angryDuration = 5, attackDuration = 5;  // seconds
    float cancelAttackHPPercent = 0.1f;           // a part of his health; see Life::cancelAttackHP
    engine::Ref<engine::ParticleSystem> smokeL, smokeR, flameFire;
    Life life;
    engine::RoutineHandle burning;
};

}  // namespace Orvale
