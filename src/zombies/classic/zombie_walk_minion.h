#pragma once

#include <optional>

#include "core/state_machine.h"
#include "zombies/body/ragdoll_helper.h"
#include "zombies/classic/zombie_walking_base.h"

namespace Orvale {

// The base class of minions: classic walkers with an animator instead of the animation tables. A state
// machine decides what the enemy does; its states are values of ZombieState. `Trigger` changes the state and
// starts the clip. An example of a controller is assets/Animation/Minion/Minion.json.
class ZombieWalkMinion : public ZombieWalkingBase {
    DESCRIBED(ZombieWalkingBase)
public:
    using Phase = StateMachine::Phase;
    static constexpr float RunSpeedThreshold = 1.4f;  // metres a second; faster enemies run
    static constexpr float BeHitMinTime = 1;          // seconds that a flinch lasts at least

    float AGENT_HEIGHT() const override { return 2; }
    float AGENT_RADIUS() const override { return 0.5f; }
    int AGENT_PRIORITY() const override { return 25; }

    // Changes the state, except that of a dead enemy. Without `anim` the animator is not told. If the enemy
    // is in this state already, only the animator starts anew.
    void Trigger(ZombieState state, bool anim = true);
    bool IsIn(ZombieState state) const { return sm->IsCurrentState(state); }
    ZombieState GetCurrentState() const override;
    void CacheStateManager() override {}  // minions have no ZombieStateManager

    void Idle() override { Trigger(ZombieState::Idle); }
    void Attack(const ObjectRef&, ZombieModel) override { Trigger(ZombieState::Attack); }
    void AttackDone() override;
    AnimAttackType GetAttackType() override;
    void PlayAnimBehit(ZombiePart, AnimSkill) override { Flinch(); }
    void OnBeHit(ZombiePart part, Vec3 hitPos, double damage) override;
    // Whether the enemy may fall limply now. Nothing calls this at present.
    bool CheckRagdoll() override { return !IsIn(ZombieState::LieDown) && !IsIn(ZombieState::Appear); }

    void ChooseDestination() override;
    void JumpDown(engine::SceneObject& wp) override;
    void ObstacleDown() override;
    void SetMoveSpeed(float newSpeed) override;
    Vec3 GetExtimatePositionByTime(float) override { return Position(); }  // doesn't look ahead
    ObjectRef GetHpObject() override { return hpObject ? hpObject : ZombieBase::GetHpObject(); }

    // Called when a screamer has shouted near this enemy. Only ZombiePatient uses it: he then bursts more
    // strongly. The argument is ignored, because a shout can't be taken back.
    virtual void SetShoutBuff(bool) { HaveShoutBuff = true; }
    bool HaveShoutBuff = true;  // Enter sets this to false

protected:
    // ---- A life
    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void ResetLife() override;
    void PrepareStates() override { InitStateMachine(); }
    void ShowModel() override {}  // a minion has only one model to show
    void Enter(AppearanceType appType) override;
    virtual void BuildUpdateInit();  // the last part of ResetLife, to which kinds add what they need
    virtual void InitStateMachine();
    virtual void StartAnim(AnimAppearType animType);  // begins the entrance
    virtual void ZombieUpdate() {}                    // what a kind does in each frame, after its state
    virtual void CheckDead();  // begins the Dead state once the enemy's death is counted
    virtual bool CanRagdoll() { return LeavesBody(); }  // whether the dead body falls limply
    engine::Routine<> Falldown();                       // lets the enemy drop to the ground when he enters

    // ---- The states. Each function is called when its state begins, in each frame, and when the state ends.
    virtual void OnStateChangeHandler(StateMachine&) {}  // called after each change of the state
    virtual void StateAppear(StateMachine& machine, Phase phase);
    virtual void StateIdle(StateMachine& machine, Phase phase);
    virtual void StateMove(StateMachine& machine, Phase phase);
    virtual void StateJump(StateMachine& machine, Phase phase);
    virtual void StateBeHit(StateMachine& machine, Phase phase);
    virtual void StateAttack(StateMachine& machine, Phase phase);
    virtual void StateDead(StateMachine& machine, Phase phase);
    virtual void StateLieDown(StateMachine& machine, Phase phase);
    // What an idle enemy does who faces the player and can't reach him. True keeps the enemy where he is.
    virtual bool OnOtherIdleState() { return false; }
    virtual void OnOtherMoveState() {}            // what a kind does in each frame in which it walks on
    virtual bool RestsInIdle() { return false; }  // true keeps an idle enemy from doing anything at all
    virtual bool TurnsBeforeJump() const { return true; }  // at a way point, into the direction of the jump

    void SetOut();  // starts to walk from the place where the body stands now
    bool HasLivingTarget() const;
    virtual bool CanAttackPlayer() { return IsTargetReached(/*raycast=*/false); }  // by the distance alone
    virtual void OnAttackPlayer();  // attacks if the last blow was long enough ago
    // The state of the next attack, for kinds with several attacks.
    virtual ZombieState AttackState() const { return ZombieState::Attack; }
    virtual void WaitOtherZombies();  // stands still, because others are in the way
    virtual void UpdateNavigationSpeed(float speed) { SetNavigationMaxSpeed(speed); }
    bool CanFlinch() const;
    void Flinch();
    // For two seconds after an attack has begun or ended, the enemy decides nothing new.
    bool InTransition() const { return transitionCounter > 0; }
    void SetupTransition() { transitionCounter = 2; }

    // ---- The animator. The Trigger functions start the clip of one state.
    virtual void TriggerAnimator(ZombieState state);
    virtual void TriggerIdle();
    virtual void TriggerMove();
    virtual void TriggerBehit();
    virtual void TriggerJump();
    virtual void TriggerDead();
    virtual bool CheckAnimState(ZombieState state) const;  // whether the animator plays BeHit, Move or Idle
    bool Plays(std::string_view state) const;              // `state` is a state of the controller
    bool HasPlayedThrough() const;                         // the clip has ended, and no other one fades in
    // Fades for `partOfLength` times the length of the clip that plays now.
    void FadeTo(std::string_view state, float partOfLength);
    // The length in seconds of the controller's first clip whose name contains `name`; 0 if there is none.
    float GetAnimClipTime(std::string_view name) const;

    engine::Ref<engine::Animator> animator;
    std::optional<StateMachine> sm;
    float moveDelay = 0;   // seconds that the enemy still stands in the Move state before he walks
    bool isBehit = false;  // whether the enemy flinches
    // True for controllers without triggers for "Idle", "Behit" and "Jump": the code fades to these states.
    bool fadesToStates = false;
    int navmeshAgentTypeId = 0;  // the type of agent in the template, which says where the enemy fits through

private:
    void UpdateIdle();
    void UpdateMove();
    void FadeOrTrigger(std::string_view state, float partOfLength);  // see `fadesToStates`
    void CheckAgentType();
    engine::Routine<> ApplyRagdollSoon();
    engine::Routine<> SetupStandUp();  // lets a lying enemy get up

    ObjectRef hpObject;  // the health bar shows above this object
    // Whether the clip of the entrance moves the body away from its object, so that the box must follow.
    bool isUpdateColliderWhenAppear = false;
    std::optional<RagdollHelper> ragdollHelper;
    float beHitTimer = 0, transitionCounter = 0;  // seconds left of BeHitMinTime, and of InTransition
    // True while the explorer has the usual type 0, because no way led to the goal for `navmeshAgentTypeId`.
    bool isTempAgent = false;
    float navmeshTimer = 0;  // seconds until CheckAgentType looks for a way again
};

}  // namespace Orvale
