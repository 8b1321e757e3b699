#pragma once

#include <optional>

#include "core/state_machine.h"
#include "zombies/body/ragdoll_helper.h"
#include "zombies/classic/zombie_walking_base.h"

namespace Orvale {

// The classic walker that has an animator in place of tables. A state machine, keyed by ZombieState, decides
// what it does, and tells the animator by triggers. Animation/Minion/Minion is the controller to read.
class ZombieWalkMinion : public ZombieWalkingBase {
    DESCRIBED(ZombieWalkingBase)
public:
    using Phase = StateMachine::Phase;
    static constexpr float RunSpeedThreshold = 1.4f, BeHitMinTime = 1;

    float AGENT_HEIGHT() const override { return 2; }
    float AGENT_RADIUS() const override { return 0.5f; }
    int AGENT_PRIORITY() const override { return 25; }

    void Trigger(ZombieState state, bool anim = true);
    bool IsIn(ZombieState state) const { return sm->IsCurrentState(state); }
    ZombieState GetCurrentState() const override;
    void CacheStateManager() override {}

    void Idle() override { Trigger(ZombieState::Idle); }
    void Attack(const ObjectRef&, ZombieModel) override { Trigger(ZombieState::Attack); }
    void AttackDone() override;
    AnimAttackType GetAttackType() override;
    void PlayAnimBehit(ZombiePart, AnimSkill) override { Flinch(); }
    void OnBeHit(ZombiePart part, Vec3 hitPos, double damage) override;
    bool CheckRagdoll() override { return !IsIn(ZombieState::LieDown) && !IsIn(ZombieState::Appear); }

    void ChooseDestination() override;
    void JumpDown(engine::SceneObject& wp) override;
    void ObstacleDown() override;
    void SetMoveSpeed(float newSpeed) override;
    Vec3 GetExtimatePositionByTime(float) override { return Position(); }
    ObjectRef GetHpObject() override { return hpObject ? hpObject : ZombieBase::GetHpObject(); }

    virtual void SetShoutBuff(bool) { HaveShoutBuff = true; }
    bool HaveShoutBuff = true;

protected:
    // ---- A life
    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void ResetLife() override;
    void PrepareStates() override { InitStateMachine(); }
    void ShowModel() override {}
    void Enter(AppearanceType appType) override;
    virtual void BuildUpdateInit();
    virtual void InitStateMachine();
    virtual void StartAnim(AnimAppearType animType);
    virtual void ZombieUpdate() {}
    virtual void CheckDead();
    virtual bool CanRagdoll() { return LeavesBody(); }
    engine::Routine<> Falldown();

    // ---- Its states
    virtual void OnStateChangeHandler(StateMachine&) {}
    virtual void StateAppear(StateMachine& machine, Phase phase);
    virtual void StateIdle(StateMachine& machine, Phase phase);
    virtual void StateMove(StateMachine& machine, Phase phase);
    virtual void StateJump(StateMachine& machine, Phase phase);
    virtual void StateBeHit(StateMachine& machine, Phase phase);
    virtual void StateAttack(StateMachine& machine, Phase phase);
    virtual void StateDead(StateMachine& machine, Phase phase);
    virtual void StateLieDown(StateMachine& machine, Phase phase);
    virtual bool OnOtherIdleState() { return false; }  // true keeps it from setting out
    virtual void OnOtherMoveState() {}
    virtual bool RestsInIdle() { return false; }
    virtual bool TurnsBeforeJump() const { return true; }

    void SetOut();  // for where it is going, from where it stands
    bool HasLivingTarget() const;
    virtual bool CanAttackPlayer() { return IsTargetReached(false); }
    virtual void OnAttackPlayer();
    virtual ZombieState AttackState() const { return ZombieState::Attack; }
    virtual void WaitOtherZombies();
    virtual void UpdateNavigationSpeed(float speed) { SetNavigationMaxSpeed(speed); }
    bool CanFlinch() const;
    void Flinch();
    bool InTransition() const { return transitionCounter > 0; }
    void SetupTransition() { transitionCounter = 2; }

    // ---- Its animator
    virtual void TriggerAnimator(ZombieState state);
    virtual void TriggerIdle();
    virtual void TriggerMove();
    virtual void TriggerBehit();
    virtual void TriggerJump();
    virtual void TriggerDead();
    virtual bool CheckAnimState(ZombieState state) const;
    bool Plays(std::string_view state) const;
    bool HasPlayedThrough() const;
    void FadeTo(std::string_view state, float partOfLength);
    float GetAnimClipTime(std::string_view name) const;  // of the first whose name holds this; 0 for none

    engine::Ref<engine::Animator> animator;
    std::optional<StateMachine> sm;
    float moveDelay = 0;
    bool isBehit = false;
    bool fadesToStates = false;  // to "Idle", "Behit" and "Jump", in place of their triggers
    int navmeshAgentTypeId = 0;

private:
    void UpdateIdle();
    void UpdateMove();
    void CheckAgentType();
    engine::Routine<> ApplyRagdollSoon();
    engine::Routine<> SetupStandUp();

    ObjectRef hpObject;
    bool isUpdateColliderWhenAppear = false;
    std::optional<RagdollHelper> ragdollHelper;
    float beHitTimer = 0, transitionCounter = 0;
    bool isTempAgent = false;  // there was no way for its own type of agent
    float navmeshTimer = 0;
};

}  // namespace Orvale
