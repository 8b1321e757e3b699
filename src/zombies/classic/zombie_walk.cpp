#include "zombies/classic/zombie_walk.h"

#include "battle/level/victim.h"
#include "battle/props/obstacle_base.h"
#include "core/is_one_of.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/collider.h"
#include "engine/render/visual.h"
#include "game/helpers/c_debug.h"
#include "zombies/classic/state_managers.h"
#include "zombies/gear/zombie_equipment.h"
#include "zombies/zombie_helper.h"
#include "zombies/zombie_sb_ap_eff_control.h"

namespace Orvale {

using engine::Time, engine::Vec3;

DESCRIBE(ZombieWalk)

namespace {

constexpr Vec3 kUprightBox{1, 2, 1}, kCrawlingBox{1, 2, 2};
constexpr float kDelayAfterClip = 0.2f, kPatrolRest = 5;  // seconds

}  // namespace

float ZombieWalk::AGENT_RADIUS() const {
    return (zombieEquipment && zombieEquipment->hasShield) || (IsMovable() && navAgent->Speed() > 2.5f)
               ? 0.4f
               : 0.3f;
}

// ---- A life

void ZombieWalk::CacheStateManager() { SetStateManager<ZombieWalkStateManager>(); }

void ZombieWalk::PrepareStates() {
    zombieEquipment && zombieEquipment->hasShield ? SetStateManager<ZombieShieldStateManager>()
                                                  : CacheStateManager();
}

AnimAppearType ZombieWalk::EntranceFor(AppearanceType appType) {
    return ZombieHelper::GetZombieAppearInfo(appType).appearType;
}

void ZombieWalk::Enter(AppearanceType appType) {
    isPreparingForStandingUp = false;
    fallDownPos = {};
    CheckHideShadow(appType);
    moveDelay = engine::Random::Range(0.0f, kDelayAfterClip);
    const ZombieHelper::AppearInfo appearance = ZombieHelper::GetZombieAppearInfo(appType);
    isUpdateColliderWhenAppear = appearance.updateCollider;
    SetBox(appearance.boxSize);
    Appear(EntranceFor(appType));
    InitNavigation();
    SetMoveSpeed(originalSpeed * animSpeed);
    ApplyNextBehavior();
    StartRoutine(ShowShadowNextFrame());
    if (curAppearType == AnimAppearType::FallDown_Ragdoll) DropInAsRagdoll();
}

void ZombieWalk::DropInAsRagdoll() {
    timeWaitToStandUp = randomTimeStandUp = 0;
    shouldUpdateFallPos = false;
    SetBox(kUprightBox);
    bipTransform->SetPosition(zombieStartPos + Vec3::Up() * fallDownHeight);
    bipTransform->SetLocalAngles(engine::Random::Range(0, 2) == 1 ? Vec3{80, 80, 80} : Vec3{});
    WaitToLieDown(0);
}

void ZombieWalk::CheckHideShadow(AppearanceType apptype) {
    if (!shadow) return;
    const ZombieHelper::ShadowInfo info = ZombieHelper::GetShadowInfo(apptype);
    shadow->SetLocalPosition(info.position);
    ActiveShadow(info.show);
}

engine::Routine<> ZombieWalk::ShowShadowNextFrame() {
    co_await engine::Seconds(0.1f);
    ActiveShadow(true);
}

void ZombieWalk::OnFrame() {
    if (!IsInitialized() || !isStartedAction) return;
    ZombieBase::OnFrame();
    FollowBetweenSteps();
    UpdateAnimation();
    UpdateJumpState();
}

void ZombieWalk::OnPhysicsStep() {
    if (!StepTowardsAction()) return;
    CheckFallIntoHole();
    ZombieUpdate(Time::PhysicsStep());
    ZombieBase::OnPhysicsStep();
}

void ZombieWalk::CheckFallIntoHole() {
    if (!explorer || fallDownPos == Vec3{} || isFallDownHole ||
        Distance(bipTransform->Position(), explorer->Position()) < 4)
        return;
    StopStandUpAction();
    fallDownPos = {};
    isFallDownHole = true;
    if (zombieEquipment && zombieEquipment->hat) zombieEquipment->hat->BeHitForce({});
    DeadImmediately();
}

// ---- The box that shots meet first

void ZombieWalk::SetBox(Vec3 size) {
    if (!IsUpright()) return;
    boxCollider->SetCentre(kBoxCentre);
    boxCollider->SetSize(size);
}

// ---- Its states

void ZombieWalk::ZombieUpdate(float deltaTime) {
    if (!stateManager || !explorer) return;
    using enum ZombieState;
    const ZombieState state = stateManager->currentState;
    if (IsUpright() && !IsOneOf(state, {Appear, StepUpFenceAndJump, LieDown}) &&
        boxCollider->Centre() != kBoxCentre) {
        boxCollider->SetCentre(kBoxCentre);
        if (shadow) shadow->SetLocalPosition({0, 0.05f, 0});
    }
    if (isPreparingForStandingUp && zombieSbApEffControl) zombieSbApEffControl->StopFx();

    switch (state) {
        case Idle:
            return UpdateIdle(deltaTime);
        case Move:
            return UpdateMove(deltaTime);
        case Attack:
            return FaceWhatItStrikes(deltaTime);
        case BeHit:
            PauseNavigation();
            moveDelay = kDelayAfterClip;
            ApplyNormalRagdoll();
            return;
        case Dead:
            return UpdateDead();
        case ChangeState:
            if (stateManager->currentStateManager == StateManagerID::Crawl) SetBox(kCrawlingBox);
            return PauseNavigation();
        case Appear:
            return UpdateAppear();
        case StepUpFenceAndJump:
            return PutBoxOverFeet();
        case JumpEnd:
            return UpdateJumpEnd();
        case LieDown:
            boxCollider->SetCentre(Object().ToLocal(bipTransform->Position()));
            if (!isPreparingForStandingUp) this->LieDown();
            return;
        case StandUp:
            return this->StandUp();
        default:
            return;
    }
}

void ZombieWalk::UpdateIdle(float deltaTime) {
    curAppearType = AnimAppearType::None;
    isPreparingForStandingUp = false;
    if (isInRagdoll || !IsLiving()) return;
    if (CheckRefreshTarget()) ChooseDestination();
    if (stateManager->prevState == ZombieState::Appear) {
        SetBox(kUprightBox);
        stateManager->prevState = ZombieState::Idle;
    }
    if (curBehavior == ZombieBehavior::Stand) return;

    const bool isStriking = stateManager->IsLock(AnimLock::Attacking), isThere = IsTargetReached(false);
    if (IsAtObstacle() || (HasVictim() && isThere)) {
        if (!isStriking && IsReadyForAttack()) Attack(GetTarget(), ZombieModel::None);
    } else if (AttacksFromAfar(deltaTime)) {
        return;
    } else if (isStriking || !isThere) {
        if (moveDelay > 0)
            moveDelay -= deltaTime;
        else if (!isThere && IsSafeToChangeState() && Time::Now() >= timemovetonextpos)
            SetOut();
    } else {
        OnPlayerReached(deltaTime);
    }
    JumpsAtWayPoint(deltaTime);
}

void ZombieWalk::SetOut() {
    if (std::exchange(timemovetonextpos, 0) > 0) MoveNextPos();
    explorer->SetActive(true);
    ResumeNavigation();
    if (!IsMovable()) return;
    stateManager->UnLock(AnimLock::BeHitting);
    Move();
    stopDelay = kNoStopDelay;
    CheckResetNavPos();
}

void ZombieWalk::UpdateMove(float deltaTime) {
    if (isInRagdoll || isPushBack || !IsLiving()) return;
    if (CheckRefreshTarget()) ChooseDestination();
    SetNavigationMaxSpeed(isAnimPause ? 0 : moveSpeed);
    if (JumpsAtWayPoint(deltaTime)) return;

    if (IsTargetReached(false)) {
        OnPlayerReached(deltaTime);
    } else if (curBehavior == ZombieBehavior::Stand ||
               (IsSafeToChangeState() && MayStandStill(deltaTime) && !stopbyobstacle)) {
        StandStill();
    } else if (curBehavior == ZombieBehavior::Move && !curWayPoint &&
               Distance(explorer->Position(), CurTargetPos) <= 1.1f * curTargetPosRadius) {
        Arrive();
    } else {
        if (stopbyobstacle && !IsAtObstacle()) {
            LeaveObstacle();
            ResumeNavigation();
        }
        UpdateNavigation(false, deltaTime);
    }
}

void ZombieWalk::StandStill() {
    Idle();
    PauseNavigation();
    stopDelay = kNoStopDelay;
    moveDelay = MOVE_DELAY_PERIOD;
}

// At the place that its script names: on to the next behaviour, or a rest before the next place of its round.
void ZombieWalk::Arrive() {
    if (!loopPos.empty()) {
        if (timemovetonextpos == 0) timemovetonextpos = Time::Now() + kPatrolRest;
        return StandStill();
    }
    EndActionEffect();
    if (hasEscape) return;
    ApplyNextBehavior();
    ChooseDestination();
}

// True while it is there, also when it still has to turn.
bool ZombieWalk::JumpsAtWayPoint(float deltaTime) {
    if (!IsWayPointReached()) return false;
    if (CheckAndRotateToWayPoint(*curWayPoint, deltaTime)) JumpDown(*curWayPoint);
    return true;
}

void ZombieWalk::UpdateJumpEnd() {
    CDebug::Log("4. Jump end return to walking");
    justjumped = true;
    stateManager->currentState = ZombieState::Move;
    animManager->SetInteger("CurrentStatus", engine::Index(ZombieState::Move));
    navAgent->SetEnabled(true);
    ResumeNavigation();
    SetBox(kUprightBox);
    if (isCrawl()) SetMoveSpeed(0.5f);
}

void ZombieWalk::UpdateAppear() {
    if (CurTotalHP() <= 0 && hasDeactivateParasite()) {
        isWaitingToLieDown = false;
        Dead(ZombiePart::None, AnimSkill::None, AnimStrength::Normal);
    } else if (isInRagdoll && CurTotalHP() > 0) {
        isPreparingForStandingUp = false;
        return;
    }
    PauseNavigation();
    moveDelay = kDelayAfterClip;
    if (isUpdateColliderWhenAppear) PutBoxOverFeet();
}

void ZombieWalk::UpdateDead() {
    using enum ZombieState;
    const ZombieState before = std::exchange(stateManager->prevState, Dead);
    if (before == Dead) return;
    LeaveObstacle();
    justjumped = false;
    StopNavigation();
    const bool hasNoClip =
        IsOneOf(before, {ChangeState, Appear, StepUpFenceAndJump, LieDown}) || isSpecicalState();
    if (hasNoClip && LeavesBody()) ApplyRagdoll(GetRagDollBoneType(), true, false);
    HandleDead();
}

// ---- Attacks

void ZombieWalk::OnPlayerReached(float deltaTime) {
    if (stateManager->IsLock()) return;
    StopNavigation();
    if (!IsReadyForAttack()) return Idle();
    if (!IsSafeToChangeState()) return;
    CheckResetNavPos();  // something may have flung it far from its explorer
    UpdateNavigation(true, deltaTime);
    RotateTowardsPlayer(deltaTime);
    explorer->SetTurn(Turn());
    Strike();
}

void ZombieWalk::BeHitWithAllEffects(const PartHit& hit) {
    ZombieBase::BeHit(hit);
    if (!checkEffectOnZb && IsLiving() && !isDead()) BulletHitZombie(hit);
}

void ZombieWalk::AttackDone() {
    hasAttackPlayer = false;
    if (curObs || HasVictim() || IsTargetReached(false)) ZombieBase::AttackDone();
}

// ---- Where it goes

void ZombieWalk::UpdateDistanceToTarget() {
    if (HasVictim())
        curDistanceToTarget = (curVictim->Position() - Position()).Flat().Length() - curVictim->Radius;
    else
        ZombieBase::UpdateDistanceToTarget();
}

void ZombieWalk::WarpOutZombie(Vec3 pos) {
    engine::Tween::Move(Object(), pos, 0.5f);
    if (explorer) engine::Tween::Move(*explorer, pos, 0.5f);
}

void ZombieWalk::SetAgentPriority(int val) {
    if (navAgent) navAgent->SetPriority(val);
}

}  // namespace Orvale
