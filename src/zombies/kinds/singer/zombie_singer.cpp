#include <optional>

#include "core/state_machine.h"
#include "effects/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "terms/effect_id.h"
#include "zombies/classic/zombie_walking_base.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale {

// The singer walks calmly until the first hit. Then she howls, and runs from now on. All other singers howl
// and run, too, and all other enemies walk faster.
//
// The animator's parameter "State" is the number of her state. At the end of each clip except walking,
// EndAnimCallback sends her back to Idle, which decides what she does next.
class ZombieSinger final : public ZombieWalkingBase {
    DESCRIBED(ZombieWalkingBase)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Singer; }
    float AGENT_HEIGHT() const override { return 2; }
    float AGENT_RADIUS() const override { return 0.4f; }
    int AGENT_PRIORITY() const override { return 50; }
    void CacheStateManager() override {}  // she has a StateMachine instead, `sm`
    // Before her first state, the machine gives -1, which is no ZombieState.
    ZombieState GetCurrentState() const override { return ZombieState{std::max(sm.cur_state(), 0)}; }

    void Idle() override { Trigger(State::Idle); }
    void EndAnimCallback() {
        if (sm.IsCurrentState(State::Dead))
            Despawn(/*force=*/false);
        else
            Idle();
    }

    void Attack(const ObjectRef&, ZombieModel model) override {
        hasAttackPlayer = true;
        Trigger(State::Attack);
        SoundManager::instance()->ZombieAttack(*this, model);
    }

    // Called after the first hit, and when another singer howls.
    void Angry() override {
        if (!IsActing() || isAngry) return;
        isAngry = true;
        Trigger(State::Howl);
    }

    void ObstacleDown() override {
        if (sm.IsCurrentState(State::Attack)) return;
        curObs = nullptr;
        Idle();
    }

    bool SetNavigationMaxSpeed(float maxSpeed) override {
        return ZombieWalkingBase::SetNavigationMaxSpeed(isRun ? 2 * maxSpeed : maxSpeed);
    }

    void SetMoveSpeed(float newSpeed) override {
        ZombieWalkingBase::SetMoveSpeed(newSpeed);
        if (IsInitialized() && originalSpeed > 0) animator->SetSpeed(moveSpeed / originalSpeed);
    }

private:
    using State = ZombieState;
    using Phase = StateMachine::Phase;

    void OnCreate() override {
        ZombieWalkingBase::OnCreate();
        animator = Get<engine::Animator>();
        OnZombieDie.Add(this, &ZombieSinger::Fall);
        OnHpDecreased.Add(this, &ZombieSinger::OnHurt);
        // Lets `act` run only in one phase of a state.
        const auto on = [this](State state, Phase when, void (ZombieSinger::*act)()) {
            sm.RegisterState(state, [=, this](StateMachine&, Phase phase) {
                if (phase == when) (this->*act)();
            });
        };
        on(State::Idle, Phase::Enter, &ZombieSinger::GoOn);
        on(State::Stand, Phase::Update, &ZombieSinger::UpdateStand);
        on(State::Move, Phase::Update, &ZombieSinger::UpdateMove);
        on(State::Run, Phase::Update, &ZombieSinger::UpdateMove);
        on(State::Dead, Phase::Enter, &ZombieSinger::EnterDead);
        sm.RegisterState(State::Attack, this, &ZombieSinger::StateAttack);
        sm.RegisterState(State::Howl, this, &ZombieSinger::StateHowl);
    }

    void ResetLife() override {
        isAngry = isRun = false;
        sm.SwitchState(State::Appear);  // has no function, so nothing happens until Enter
        animator->BeginAnew();
    }

    void Enter(AppearanceType) override {
        Object().SetPlace(zombieStartPos, engine::Rotation::Euler(0, zombieRotateY, 0));
        curWayPoint = nullptr;  // way points are places to jump, and she has no clip for that
        InitNavigation();
        SetMoveSpeed(originalSpeed * animSpeed);
        ApplyNextBehavior();
        Idle();
    }

    void OnFrame() override {
        if (!StepTowardsAction()) return;  // her life hasn't begun yet
        sm.Update(engine::Time::Delta());
        ZombieBase::OnFrame();
    }

    void Trigger(State state) {
        if (sm.IsCurrentState(State::Dead)) return;
        animator->SetInt("State", engine::Index(state));
        sm.SwitchState(state);
    }

    void Halt(State state) {  // stops her, and changes her state
        PauseNavigation();
        Trigger(state);
    }

    void Fall() { Trigger(State::Dead); }  // dies

    void OnHurt(ZombiePart, double) {
        if (isDead()) return;
        if (!isAngry) return Angry();
        // If she flinches already, her state doesn't change, so only the trigger begins the clip again.
        if (sm.IsCurrentState(State::BeHit)) animator->SetTrigger("BeHit");
        Halt(State::BeHit);
    }

    // Whether she has come to the place that her script names. The explorer is the invisible object that
    // leads her, and the place is a circle. A tenth beyond its edge still counts.
    bool IsAtItsPlace() const {
        return Distance(explorer->Position(), CurTargetPos) <= 1.1f * curTargetPosRadius;
    }

    // ---- What she does next. A mission can give her a script, and curBehavior is the current step of the
    // script. It is None if she has no script and simply attacks the player.

    void GoOn() {
        using enum ZombieBehavior;
        if (isDeadAlready) return Fall();
        if (curBehavior == Teleport) return;  // the next step of her script follows at once
        if (curBehavior == Stand) return Halt(State::Stand);
        const bool attacks =
            curBehavior == Attack
                ? IsAtItsPlace()
                : curBehavior == None && (IsAtObstacle() || IsTargetReached(/*raycast=*/false));
        if (attacks) return Halt(State::Attack);
        Trigger(isRun ? State::Run : State::Move);
        ResumeNavigation();
    }

    // On patrol she stands for a while at each place.
    void UpdateStand() {
        if (curBehavior != ZombieBehavior::Move || engine::Time::Now() <= timemovetonextpos) return;
        timemovetonextpos = 0;
        MoveNextPos();
    }

    void UpdateMove() {
        using enum ZombieBehavior;
        constexpr float kPatrolRest = 5;  // seconds
        if (isPushBack || isThrowUp) return;
        ResumeNavigation();
        UpdateNavigation(/*forceUpdate=*/false, engine::Time::Delta());
        if (curBehavior != Move && curBehavior != Attack) {
            if (IsTargetReached(/*raycast=*/false)) Halt(State::Attack);
        } else if (!IsAtItsPlace()) {
            return;
        } else if (curBehavior == Attack) {
            Idle();
        } else if (loopPos.empty()) {  // she doesn't patrol, so this step of her script is done
            EndActionEffect();
            ApplyNextBehavior();
        } else {
            timemovetonextpos = engine::Time::Now() + kPatrolRest;
            Halt(State::Stand);
        }
    }

    void StateAttack(StateMachine& machine, Phase phase) {
        if (phase == Phase::Enter) StopNavigation();
        if (phase == Phase::Update) FaceWhatItStrikes(machine.deltaTime());
    }

    void StateHowl(StateMachine& machine, Phase phase) {
        if (phase == Phase::Update) RotateTowardsPlayer(machine.deltaTime());
        if (phase != Phase::Enter) return;
        SoundManager::instance()->PlayAudio2D(EffectID::TrollIncrease);
        isRun = true;
        PauseNavigation();
        SetNavigationMaxSpeed(moveSpeed);  // doubles her speed, because isRun is now true
        ZombiePoolManager::Instance()->AllZombiesAngry();
    }

    void EnterDead() {
        // Roots may have stopped her clips, but they don't hold a dead body.
        if (!beingSlow) animator->SetSpeed(1);
        LeaveObstacle();
        StopNavigation();
        if (isSpecicalState())
            ApplyRagdoll(RagdollBoneType::HumanBone, /*despawn=*/true, /*reuseRagdoll=*/false);
        if (isDeadByIceExplosion || isDeadImmediate) HandleDead();
    }

    engine::Ref<engine::Animator> animator;
    StateMachine sm;
    bool isAngry = false;  // whether she has howled or is about to
    bool isRun = false;    // whether she has begun to howl, and so runs instead of walking
};
DESCRIBE(ZombieSinger, EndAnimCallback)

}  // namespace Orvale
