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

// Calm until the first hit. Then she howls: she runs, every singer joins in, and all others walk faster.
// Her animator follows the number of her state, and the ends of her clips send her back to Idle.
class ZombieSinger final : public ZombieWalkingBase {
    DESCRIBED(ZombieWalkingBase)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Singer; }
    float AGENT_HEIGHT() const override { return 2; }
    float AGENT_RADIUS() const override { return 0.4f; }
    int AGENT_PRIORITY() const override { return 50; }
    void CacheStateManager() override {}
    ZombieState GetCurrentState() const override { return ZombieState{std::max(sm.cur_state(), 0)}; }

    void Idle() override { Trigger(State::Idle); }
    void EndAnimCallback() { sm.IsCurrentState(State::Dead) ? Despawn(false) : Idle(); }

    void Attack(const ObjectRef&, ZombieModel model) override {
        hasAttackPlayer = true;
        Trigger(State::Attack);
        SoundManager::instance()->ZombieAttack(*this, model);
    }

    void Angry() override {
        if (IsActing() && !std::exchange(isAngry, true)) Trigger(State::Howl);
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
        sm.SwitchState(State::Appear);
        animator->BeginAnew();
    }

    void Enter(AppearanceType) override {
        Object().SetPlace(zombieStartPos, engine::Rotation::Euler(0, zombieRotateY, 0));
        curWayPoint = nullptr;  // she does not jump
        InitNavigation();
        SetMoveSpeed(originalSpeed * animSpeed);
        ApplyNextBehavior();
        Idle();
    }

    void OnFrame() override {
        if (!StepTowardsAction()) return;
        sm.Update(engine::Time::Delta());
        ZombieBase::OnFrame();
    }

    void Trigger(State state) {
        if (sm.IsCurrentState(State::Dead)) return;
        animator->SetInt("State", engine::Index(state));
        sm.SwitchState(state);
    }

    void Halt(State state) {
        PauseNavigation();
        Trigger(state);
    }

    void Fall() { Trigger(State::Dead); }

    void OnHurt(ZombiePart, double) {
        if (isDead()) return;
        if (!isAngry) return Angry();
        if (sm.IsCurrentState(State::BeHit)) animator->SetTrigger("BeHit");
        Halt(State::BeHit);
    }

    bool IsAtItsPlace() const {
        return Distance(explorer->Position(), CurTargetPos) <= 1.1f * curTargetPosRadius;
    }

    void GoOn() {
        using enum ZombieBehavior;
        if (isDeadAlready) return Fall();
        if (curBehavior == Teleport) return;
        if (curBehavior == Stand) return Halt(State::Stand);
        if (curBehavior == Attack ? IsAtItsPlace()
                                  : curBehavior == None && (IsAtObstacle() || IsTargetReached(false)))
            return Halt(State::Attack);
        Trigger(isRun ? State::Run : State::Move);
        ResumeNavigation();
    }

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
        UpdateNavigation(false, engine::Time::Delta());
        if (curBehavior != Move && curBehavior != Attack) {
            if (IsTargetReached(false)) Halt(State::Attack);
        } else if (!IsAtItsPlace()) {
            return;
        } else if (curBehavior == Attack) {
            Idle();
        } else if (loopPos.empty()) {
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
        SetNavigationMaxSpeed(moveSpeed);
        ZombiePoolManager::Instance()->AllZombiesAngry();
    }

    void EnterDead() {
        if (!beingSlow) animator->SetSpeed(1);  // roots hold only the living
        LeaveObstacle();
        StopNavigation();
        if (isSpecicalState()) ApplyRagdoll(RagdollBoneType::HumanBone, true, false);
        if (isDeadByIceExplosion || isDeadImmediate) HandleDead();
    }

    engine::Ref<engine::Animator> animator;
    StateMachine sm;
    bool isAngry = false, isRun = false;
};
DESCRIBE(ZombieSinger, EndAnimCallback)

}  // namespace Orvale
