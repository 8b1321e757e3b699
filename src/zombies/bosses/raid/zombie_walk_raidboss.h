#pragma once

#include "zombies/bosses/boss_frame.h"
#include "zombies/classic/zombie_walk_minion.h"
#include "zombies/gear/i_protectable.h"

namespace Orvale {

// The common base of the two bosses of the squad raid, in which several players fight together. He falls from
// the sky and walks after the players. If his target is near, he strikes. Otherwise he walks on or attacks
// from afar. When his armour breaks, he is stunned for a moment.
//
// His animator needs the states "Idle", "Walk", "Behit" and "Dead", and the number "AttackType". This number
// is an AnimAttackType: Knife1 or Knife2 for a blow, and Gun1 or Gun2 for an attack from afar.
//
// HoldsStill: while he is frozen, the things that he has thrown stand still, too.
class ZombieWalkRaidboss : public HoldsStill<ZombieWalkMinion>, public IProtectable {
    DESCRIBED(ZombieWalkMinion)
public:
    // Seconds that an attack or a stun lasts at least, and seconds until he begins to rise from a stun.
    static constexpr float StateWaitTime = 1.5f, StunMaxTime = 3;

    float AGENT_RADIUS() const override { return 2.5f; }
    float AGENT_HEIGHT() const override { return 3.3f; }
    int AGENT_PRIORITY() const override { return 0; }
    int GetNavMeshAgentId() const override;

    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override;
    bool isImmune() override { return IsIn(ZombieState::Appear); }
    bool FindTargetPlayer() override;
    void ChooseDestination() override;
    bool RotateTowardsPlayer(float deltaTime) override;
    // Hits don't make him flinch.
    void OnBeHit(ZombiePart, Vec3, double) override {}
    void PlayAnimBehit(ZombiePart, AnimSkill) override {}
    bool CheckRagdoll() override { return false; }
    AnimAttackType GetAttackType() override { return curAttackType; }
    // Null, because ZombieUpdate stuns him when his armour breaks.
    ZombieStateManager* GetStateManager() const override { return nullptr; }

    bool CheckTargetReached();  // whether the target is near enough for a blow

protected:
    void PrepareStates() override;
    void Enter(AppearanceType appType) override;
    void ZombieUpdate() override;
    bool CanRagdoll() override { return false; }
    void TriggerAnimator(ZombieState state) override;

    void StateAppear(StateMachine& machine, Phase phase) override;
    void StateIdle(StateMachine& machine, Phase phase) override;
    void StateMove(StateMachine& machine, Phase phase) override;
    void StateBeHit(StateMachine& machine, Phase phase) override;
    void StateAttack(StateMachine& machine, Phase phase) override;
    void StateDead(StateMachine& machine, Phase phase) override;

    bool IsArmourGrowing() const;  // broken armour grows back
    void StrikeTarget();

    AnimAttackType curAttackType = AnimAttackType::Gun1;

private:
    void ConsiderAttack();
    void TriggerAttack();
    void OnPlayerReached();
    void ReturnToIdle();  // as soon as the present state is over
    bool HasTarget() const;
    void Drop();  // moves him down in his entrance

    float farAttackThreshold = 4.25f;  // metres; if the target is farther away, he attacks from afar
    float timeWaitAttack = -1;         // seconds between two attacks; below 0 there is no pause
    float AppearTime = 0.6f;           // the share of his entrance's clip after which he has landed
    ObjectRef FxAppear;                // the effect of his landing

    int attackCount = 0;        // attacks that are left until he chooses a target again
    bool isInitAttack = false;  // whether the boss's entrance has just ended, so that he attacks at once
    bool isStunned = false;     // whether the boss's armour has broken and he hasn't recovered yet
    // Seconds that are left: of the present state, until the next attack, of a stun, and until he falls.
    float stateWait = 0, attackWait = 0, currentStunTime = 0, appearWaitTime = 0;
    Vec3 appearFrom, appearTo;  // the start and the end of his fall
};

}  // namespace Orvale
