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

constexpr Vec3 kUprightBox{1, 2, 1}, kCrawlingBox{1, 2, 2};  // metres
// Seconds until he walks on: after the clip of an entrance or a hit, and at a place of his patrol.
constexpr float kDelayAfterClip = 0.2f, kPatrolRest = 5;

}  // namespace

// How much room he needs beside other enemies. Those with a shield and those who run need more.
float ZombieWalk::AGENT_RADIUS() const {
    constexpr float kUsual = 0.3f, kWide = 0.4f;  // metres
    constexpr float kRuns = 2.5f;                 // metres a second
    const bool hasShield = zombieEquipment && zombieEquipment->hasShield;
    return hasShield || (IsMovable() && navAgent->Speed() > kRuns) ? kWide : kUsual;
}

// ---- The start of a life

void ZombieWalk::CacheStateManager() { SetStateManager<ZombieWalkStateManager>(); }

void ZombieWalk::PrepareStates() {
    if (zombieEquipment && zombieEquipment->hasShield)
        SetStateManager<ZombieShieldStateManager>();
    else
        CacheStateManager();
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

// He falls from above without a clip, and gets up as soon as he lies. Half of these enemies begin upright,
// the others in a twisted pose.
void ZombieWalk::DropInAsRagdoll() {
    constexpr Vec3 kTwisted{80, 80, 80};  // degrees
    timeWaitToStandUp = randomTimeStandUp = 0;
    shouldUpdateFallPos = false;
    SetBox(kUprightBox);
    bipTransform->SetPosition(zombieStartPos + Vec3::Up() * fallDownHeight);
    const bool isTwisted = engine::Random::Range(0, 2) == 1;
    bipTransform->SetLocalAngles(isTwisted ? kTwisted : Vec3{});
    WaitToLieDown(/*timeWaitToLieDown=*/0);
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

// A body that has been thrown may land far below the ground, where its explorer can't follow. Then he dies.
void ZombieWalk::CheckFallIntoHole() {
    constexpr float kTooFar = 4;  // metres from the explorer, which stays on the ground
    const bool isLying = fallDownPos != Vec3{};
    if (!explorer || !isLying || isFallDownHole) return;
    if (Distance(bipTransform->Position(), explorer->Position()) < kTooFar) return;
    StopStandUpAction();
    fallDownPos = {};
    isFallDownHole = true;
    if (zombieEquipment && zombieEquipment->hat) zombieEquipment->hat->BeHitForce({});
    DeadImmediately();
}

// ---- His collider. Shots meet this box first, and only then a part of his body.

// Kinds that aren't upright keep the box of their template.
void ZombieWalk::SetBox(Vec3 size) {
    if (!IsUpright()) return;
    boxCollider->SetCentre(kBoxCentre);
    boxCollider->SetSize(size);
}

// ---- His states

void ZombieWalk::ZombieUpdate(float deltaTime) {
    if (!stateManager || !explorer) return;
    using enum ZombieState;
    const ZombieState state = stateManager->currentState;
    // In these three states, the box follows his body. Afterwards it goes back to its place.
    const bool boxFollowsBody = IsOneOf(state, {Appear, StepUpFenceAndJump, LieDown});
    if (IsUpright() && !boxFollowsBody && boxCollider->Centre() != kBoxCentre) {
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
            ApplyNormalRagdoll();  // only if a hit has made him fall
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

// An idle enemy attacks what is in his way, or the player if the player is near. Else he walks on after a
// short rest.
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

    const bool isStriking = stateManager->IsLock(AnimLock::Attacking);
    const bool isThere = IsTargetReached(/*raycast=*/false);  // classic enemies ignore this argument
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

// `timemovetonextpos` is the time at which he leaves a place of his patrol, or 0.
void ZombieWalk::SetOut() {
    const bool hasRested = std::exchange(timemovetonextpos, 0) > 0;
    if (hasRested) MoveNextPos();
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

    constexpr float kTolerance = 1.1f;  // the enemy has arrived when he is up to a tenth outside the radius
    if (IsTargetReached(/*raycast=*/false)) {
        OnPlayerReached(deltaTime);
    } else if (curBehavior == ZombieBehavior::Stand ||
               (IsSafeToChangeState() && MayStandStill(deltaTime) && !stopbyobstacle)) {
        StandStill();
    } else if (curBehavior == ZombieBehavior::Move && !curWayPoint &&
               Distance(explorer->Position(), CurTargetPos) <= kTolerance * curTargetPosRadius) {
        Arrive();
    } else {
        if (stopbyobstacle && !IsAtObstacle()) {
            LeaveObstacle();
            ResumeNavigation();
        }
        UpdateNavigation(/*forceUpdate=*/false, deltaTime);
    }
}

void ZombieWalk::StandStill() {
    Idle();
    PauseNavigation();
    stopDelay = kNoStopDelay;
    moveDelay = MOVE_DELAY_PERIOD;
}

// A mission can give an enemy a script of behaviours, such as walking to a place or patrolling. This function
// follows when he has reached such a place. On a patrol he rests there, else the next behaviour begins.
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

// Returns true while he is at a way point, even if he still turns before he jumps.
bool ZombieWalk::JumpsAtWayPoint(float deltaTime) {
    if (!IsWayPointReached()) return false;
    if (CheckAndRotateToWayPoint(*curWayPoint, deltaTime)) JumpDown(*curWayPoint);
    return true;
}

void ZombieWalk::UpdateJumpEnd() {
    constexpr float kCrawlingSpeed = 0.5f;  // metres a second
    CDebug::Log("4. Jump end return to walking");
    justjumped = true;
    stateManager->currentState = ZombieState::Move;
    animManager->SetInteger("CurrentStatus", engine::Index(ZombieState::Move));
    navAgent->SetEnabled(true);
    ResumeNavigation();
    SetBox(kUprightBox);
    if (isCrawl()) SetMoveSpeed(kCrawlingSpeed);
}

// An enemy whose hat is a parasite that still sleeps can die before his entrance is over.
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
    if (before == Dead) return;  // what follows is done only in the first frame of his death
    LeaveObstacle();
    justjumped = false;
    StopNavigation();
    // From these states no clip leads to his death, so he falls as a ragdoll.
    const bool hasNoClip =
        IsOneOf(before, {ChangeState, Appear, StepUpFenceAndJump, LieDown}) || isSpecicalState();
    if (hasNoClip && LeavesBody())
        ApplyRagdoll(GetRagDollBoneType(), /*despawn=*/true, /*reuseRagdoll=*/false);
    HandleDead();
}

// ---- Attacks

void ZombieWalk::OnPlayerReached(float deltaTime) {
    if (stateManager->IsLock()) return;
    StopNavigation();
    if (!IsReadyForAttack()) return Idle();
    if (!IsSafeToChangeState()) return;
    CheckResetNavPos();  // something may have thrown him far away from his explorer
    UpdateNavigation(/*forceUpdate=*/true, deltaTime);  // moves him onto his explorer at once
    RotateTowardsPlayer(deltaTime);
    explorer->SetTurn(Turn());
    Strike();
}

void ZombieWalk::BeHitWithAllEffects(const PartHit& hit) {
    ZombieBase::BeHit(hit);
    // `checkEffectOnZb` is true if BeHit has already called BulletHitZombie.
    if (!checkEffectOnZb && IsLiving() && !isDead()) BulletHitZombie(hit);
}

// A blow at the player misses if the player is out of reach by now.
void ZombieWalk::AttackDone() {
    hasAttackPlayer = false;
    if (curObs || HasVictim() || IsTargetReached(/*raycast=*/false)) ZombieBase::AttackDone();
}

// ---- Where he goes

// A victim is a bystander whom the enemy attacks instead of the player, if the mission's script says so.
void ZombieWalk::UpdateDistanceToTarget() {
    if (HasVictim())
        curDistanceToTarget = (curVictim->Position() - Position()).Flat().Length() - curVictim->Radius;
    else
        ZombieBase::UpdateDistanceToTarget();
}

void ZombieWalk::WarpOutZombie(Vec3 pos) {
    constexpr float kMoveTime = 0.5f;  // seconds
    engine::Tween::Move(Object(), pos, kMoveTime);
    if (explorer) engine::Tween::Move(*explorer, pos, kMoveTime);
}

void ZombieWalk::SetAgentPriority(int val) {
    if (navAgent) navAgent->SetPriority(val);
}

}  // namespace Orvale
