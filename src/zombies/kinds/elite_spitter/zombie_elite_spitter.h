#pragma once

#include "zombies/classic/zombie_walk_minion.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// Breathes fire. Before his first breath he rages, and only heavy damage ends one early.
class ZombieEliteSpitter final : public ZombieWalkMinion {
    DESCRIBED(ZombieWalkMinion)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::EliteSpitter; }
    float BASE_OFFSET() const override { return 0.075f; }

    bool CanCancelAttack() const {
        return !IsIn(ZombieState::Attack) || life.receivedDamage >= life.cancelAttackHP;
    }
    void OnBeHit(ZombiePart part, Vec3 hitPos, double damage) override;
    void PlayAnimBehitNoneCutStateBehit(ZombiePart part, AnimSkill skill) override;
    void LockZombieInDuration(float seconds, Unlocked callback, bool useStun,
                              const ObjectRef& stunEffect) override;
    void StartAttack();  // his clip lights the flame

private:
    struct Life {
        double cancelAttackHP = 0, receivedDamage = 0;  // since he last flinched
        ZombiePart behitPart = ZombiePart::None;
        float delayAttackTime = 0, angryTime = 0, attackTime = 0;
        bool wasAngry = false, canAttack = false;
    };

    void Enter(AppearanceType appType) override;
    void InitStateMachine() override;
    void OnStateChangeHandler(StateMachine& machine) override;
    void StateAngry(StateMachine& machine, Phase phase);
    void StateAttack(StateMachine& machine, Phase phase) override;
    void StateBeHit(StateMachine& machine, Phase phase) override;
    bool RestsInIdle() override;
    bool TurnsBeforeJump() const override { return false; }
    bool CanRagdoll() override { return false; }
    bool CanAttackPlayer() override { return curDistanceToTarget <= attackRange; }
    ZombieState AttackState() const override {
        return life.wasAngry ? ZombieState::Attack : ZombieState::Howl;
    }

    void TriggerAnimator(ZombieState state) override;
    void TriggerMove() override;
    void TriggerBehit() override;

    void Play(const std::string& sound, bool loop) { PlaySound(sound, 1, loop, 0, 1, 0, false, 0); }
    void StartAngry();
    void StopAngry();
    void StopAttack();
    engine::Routine<> Burn();

    float attackRange = 5, angryDuration = 5, attackDuration = 5, cancelAttackHPPercent = 0.1f;
    engine::Ref<engine::ParticleSystem> smokeL, smokeR, flameFire;
    Life life;
    engine::RoutineHandle burning;
};

}  // namespace Orvale
