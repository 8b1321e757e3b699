#include <array>
#include <optional>

#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "zombies/kinds/ripper/zombie_ripper_minion.h"

namespace Orvale {

// The plain Ripper walks towards the player until it is eight metres away. From then on it steps sideways to
// and fro between two points, which the code calls wandering. Its eyes stay charged in this time, so they
// fire without a delay, and the player can't put them out any longer.
class ZombieRipperNormal final : public ZombieRipperMinion {
    DESCRIBED(ZombieRipperMinion)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::RipperNormal; }
    void TriggerWanderState() { Trigger(kWander); }  // see the comment above the class

    // Turns its head. This must happen after the clips have set the bones of this frame.
    void LookAtPlayer() {
        constexpr float HeadRotConstraint = 70;  // degrees between the directions of its head and its body
        constexpr float kTurnSpeed = 5;          // the larger, the faster the head turns
        curRots.resize(headControls.size());
        for (std::size_t i = 0; i < headControls.size(); ++i) {
            engine::SceneObject& head = *headControls[i];
            const engine::Rotation body = engine::Rotation::Look(Object().Forward().Flat());
            const engine::Rotation toAim =
                engine::Rotation::Look((GetLaserAimPos() - head.Position()).Flat());
            const engine::Rotation goal = engine::RotateTowards(body, toAim, HeadRotConstraint);
            curRots[i] = Slerp(curRots[i].value_or(head.Turn()), goal,
                               engine::Clamp01(kTurnSpeed * engine::Time::Delta()));
            head.SetTurn(*curRots[i]);
        }
    }

private:
    // ZombieState has no value for wandering. Rippers don't howl, so the value of that state is free.
    static constexpr ZombieState kWander = ZombieState::Howl;

    bool isWander() const { return wanderPoints.has_value(); }  // whether the ripper wanders; it never stops
    bool CanBehit() const override { return !isWander(); }      // whether its eyes can be put out
    // After an attack or a flinch.
    void GoOn() { Trigger(isWander() ? kWander : ZombieState::Move); }

    void ShowCharge(bool shown) {  // the first child of each eye is its glow
        for (const ObjectRef& eye : GetAvailableFireTrans()) eye->Child(0).SetActive(shown);
    }

    void BuildUpdateInit() override {
        ZombieRipperMinion::BuildUpdateInit();
        wanderPoints.reset();
        ShowCharge(false);
    }

    void InitStateMachine() override {
        ZombieRipperMinion::InitStateMachine();
        sm->RegisterState(kWander, this, &ZombieRipperNormal::StateWander);
    }

    void OnLateFrame() override {
        ZombieRipperMinion::OnLateFrame();
        if (IsActing() && IsIn(kWander))
            LookAtPlayer();
        else
            curRots.clear();
    }

    void TriggerAnimator(ZombieState state) override {
        ZombieRipperMinion::TriggerAnimator(state == kWander ? ZombieState::Move : state);
    }

    // ---- Wandering

    // An idle Ripper that has wandered before goes on with it. True means that it does.
    bool OnOtherIdleState() override {
        if (isWander()) TriggerWanderState();
        return isWander();
    }

    void OnOtherMoveState() override {
        if (IsOnNearRange()) TriggerWanderState();
    }

    void StateWander(StateMachine& machine, Phase phase) {
        if (phase == Phase::Enter) return BeginWander();
        if (phase == Phase::Exit) return PauseNavigation();
        if (CanAttackPlayer()) return OnAttackPlayer();
        if (isPushBack || isThrowUp) return;
        if (!isNavMoving) {  // a push has stopped its explorer, the invisible object that leads it
            ResumeNavigation();
            HeadFor(pointIdx);
        }
        constexpr float kReachesPoint = 0.1f;  // metres
        const float distance = ((*wanderPoints)[pointIdx] - Position()).Flat().Length();
        if (distance <= kReachesPoint) HeadFor(1 - pointIdx);
        RotateTowardsPlayer(machine.deltaTime());
        UpdateNavigationPosition(/*forceUpdate=*/false, machine.deltaTime());
    }

    // The first call also chooses the two points, to the right and left of where the Ripper stands.
    void BeginWander() {
        constexpr float kAside = 2, kFarthestGround = 2;  // metres
        if (!isWander()) {
            const Vec3 aside = Cross(Vec3::Up(), GetHorizontalDir(GetLaserAimPos())) * kAside;
            const auto onGround = [this](Vec3 point) {
                const engine::NavigationFilter ownGround{navmeshAgentTypeId, {}};
                return engine::Navigation::Nearest(point, kFarthestGround, ownGround).value_or(point);
            };
            wanderPoints = {onGround(Position() + aside), onGround(Position() - aside)};
            pointIdx = static_cast<std::size_t>(engine::Random::Range(0, 2));
        }
        RemoveDisabledFxs();
        PutExplorerOnBody();
        ResumeNavigation();
        HeadFor(pointIdx);
        SetMoveSpeed(originalSpeed * animSpeed / 2);  // the ripper wanders at half of its speed
        ShowCharge(true);
    }

    void HeadFor(std::size_t point) {  // 0 or 1
        pointIdx = point;
        navAgent->SetDestination((*wanderPoints)[point]);
        animator->SetBool("Wander", true);
        animator->SetInt("WanderType", static_cast<int>(point));
    }

    // ---- Its other states

    void StateAttack(StateMachine& machine, Phase phase) override {
        constexpr float kAtOnce = 0.01f;  // seconds; its eyes are charged while it wanders
        if (phase != Phase::Update) {
            SetupTransition();
            if (phase == Phase::Exit) return EndAttack();
            BeginAttack();
            if (!isWander()) PlayChargeSound();
            return Charge(isWander() ? kAtOnce : LaserDelayTime());
        }
        if (InTransition()) return;  // the attack has begun less than two seconds ago
        if (!IsInAttack() && !Plays("Attack") && !Plays("Attack1"))  // Attack1 is the attack while it wanders
            GoOn();
        else if (!IsAtObstacle())
            RotateTowardsPlayer(machine.deltaTime());
    }

    void StateBeHit(StateMachine&, Phase phase) override {
        if (phase == Phase::Exit) isBehit = false;
        if (phase != Phase::Update) return;
        if (CanAttackPlayer())
            OnAttackPlayer();
        else if (HasPlayedThrough())
            GoOn();
    }

    void StateDead(StateMachine& machine, Phase phase) override {
        if (phase == Phase::Enter) ShowCharge(false);
        ZombieRipperMinion::StateDead(machine, phase);
    }

    std::vector<ObjectRef> headControls;                   // bones that turn towards the player
    std::vector<std::optional<engine::Rotation>> curRots;  // how each of them was turned in the last frame
    std::optional<std::array<Vec3, 2>> wanderPoints;       // empty until it first wanders
    std::size_t pointIdx = 0;                              // the point to which it goes now
};
DESCRIBE(ZombieRipperNormal, headControls, TriggerWanderState, LookAtPlayer)

}  // namespace Orvale
