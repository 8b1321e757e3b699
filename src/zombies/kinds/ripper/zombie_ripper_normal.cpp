#include <array>
#include <optional>

#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "zombies/kinds/ripper/zombie_ripper_minion.h"

namespace Orvale {

// Comes to eight metres, and from then on sidles to and fro with charged eyes, which fire at once and can't
// be put out.
class ZombieRipperNormal final : public ZombieRipperMinion {
    DESCRIBED(ZombieRipperMinion)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::RipperNormal; }
    void TriggerWanderState() { Trigger(kWander); }

    // After the clips have posed it.
    void LookAtPlayer() {
        constexpr float HeadRotConstraint = 70;
        curRots.resize(headControls.size());
        for (std::size_t i = 0; i < headControls.size(); ++i) {
            engine::SceneObject& head = *headControls[i];
            const engine::Rotation body = engine::Rotation::Look(Object().Forward().Flat());
            const engine::Rotation toAim =
                engine::Rotation::Look((GetLaserAimPos() - head.Position()).Flat());
            curRots[i] =
                Slerp(curRots[i].value_or(head.Turn()), engine::RotateTowards(body, toAim, HeadRotConstraint),
                      engine::Clamp01(5 * engine::Time::Delta()));
            head.SetTurn(*curRots[i]);
        }
    }

private:
    static constexpr ZombieState kWander = ZombieState::Howl;

    bool isWander() const { return wanderPoints.has_value(); }
    bool CanBehit() const override { return !isWander(); }
    void GoOn() { Trigger(isWander() ? kWander : ZombieState::Move); }

    void ShowCharge(bool shown) {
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
        IsActing() && IsIn(kWander) ? LookAtPlayer() : curRots.clear();
    }

    void TriggerAnimator(ZombieState state) override {
        ZombieRipperMinion::TriggerAnimator(state == kWander ? ZombieState::Move : state);
    }

    // ---- Sidling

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
        if (!isNavMoving) {  // a push has stopped its explorer
            ResumeNavigation();
            HeadFor(pointIdx);
        }
        if (((*wanderPoints)[pointIdx] - Position()).Flat().Length() <= 0.1f) HeadFor(1 - pointIdx);
        RotateTowardsPlayer(machine.deltaTime());
        UpdateNavigationPosition(false, machine.deltaTime());
    }

    void BeginWander() {
        if (!isWander()) {
            const Vec3 aside = Cross(Vec3::Up(), GetHorizontalDir(GetLaserAimPos())) * 2;
            const auto onGround = [this](Vec3 point) {
                return engine::Navigation::Nearest(point, 2, {navmeshAgentTypeId, {}}).value_or(point);
            };
            wanderPoints = {onGround(Position() + aside), onGround(Position() - aside)};
            pointIdx = static_cast<std::size_t>(engine::Random::Range(0, 2));
        }
        RemoveDisabledFxs();
        PutExplorerOnBody();
        ResumeNavigation();
        HeadFor(pointIdx);
        SetMoveSpeed(originalSpeed * animSpeed / 2);
        ShowCharge(true);
    }

    void HeadFor(std::size_t point) {
        pointIdx = point;
        navAgent->SetDestination((*wanderPoints)[point]);
        animator->SetBool("Wander", true);
        animator->SetInt("WanderType", static_cast<int>(point));
    }

    // ---- Its other states

    void StateAttack(StateMachine& machine, Phase phase) override {
        if (phase != Phase::Update) {
            SetupTransition();
            if (phase == Phase::Exit) return EndAttack();
            BeginAttack();
            if (!isWander()) PlayChargeSound();
            return Charge(isWander() ? 0.01f : LaserDelayTime());
        }
        if (InTransition()) return;
        if (!IsInAttack() && !Plays("Attack") && !Plays("Attack1"))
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

    std::vector<ObjectRef> headControls;
    std::vector<std::optional<engine::Rotation>> curRots;
    std::optional<std::array<Vec3, 2>> wanderPoints;
    std::size_t pointIdx = 0;
};
DESCRIBE(ZombieRipperNormal, headControls, TriggerWanderState, LookAtPlayer)

}  // namespace Orvale
