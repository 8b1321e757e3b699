#pragma once

#include "zombies/bosses/boss_frame.h"
#include "zombies/classic/zombie_walk_minion.h"
#include "zombies/gear/i_protectable.h"

namespace Orvale {

// What the two bosses of the squad raid share. He drops from the sky and strikes in series, near or from
// afar, at the player who has died least. When his armour breaks he is stunned.
//
// His controller has the states "Idle", "Walk", "Behit" and "Dead", and the number "AttackType".
class ZombieWalkRaidboss : public HoldsStill<ZombieWalkMinion>, public IProtectable {
    DESCRIBED(ZombieWalkMinion)
public:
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
    void OnBeHit(ZombiePart, Vec3, double) override {}
    void PlayAnimBehit(ZombiePart, AnimSkill) override {}
    bool CheckRagdoll() override { return false; }
    AnimAttackType GetAttackType() override { return curAttackType; }
    ZombieStateManager* GetStateManager() const override { return nullptr; }  // the stun is his own state

    bool CheckTargetReached();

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

    bool IsArmourGrowing() const;
    void StrikeTarget();

    AnimAttackType curAttackType = AnimAttackType::Gun1;

private:
    void ConsiderAttack();
    void TriggerAttack();
    void OnPlayerReached();
    void ReturnToIdle();
    bool HasTarget() const;
    void Drop();

    float farAttackThreshold = 4.25f;  // metres; he strikes from afar beyond it
    float timeWaitAttack = -1;         // after each blow
    float AppearTime = 0.6f;           // the share of the entrance after which he has landed
    ObjectRef FxAppear;

    int attackCount = 0;  // that are left in this series
    bool isInitAttack = false, isStunned = false;
    float stateWait = 0, attackWait = 0, currentStunTime = 0, appearWaitTime = 0;
    Vec3 appearFrom, appearTo;
};

}  // namespace Orvale
