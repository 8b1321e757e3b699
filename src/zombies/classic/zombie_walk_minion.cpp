#include "zombies/classic/zombie_walk_minion.h"

#include "battle/level/zombie_way_point.h"
#include "core/animator_parameter_extensions.h"
#include "core/global_layers_mask.h"
#include "effects/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/animation/clip.h"
#include "engine/animation/controller.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/visual.h"
#include "player/i_enemy_target.h"
#include "zombies/zombie_helper.h"

namespace Orvale {

using engine::Time;

DESCRIBE(ZombieWalkMinion, hpObject, isUpdateColliderWhenAppear)

// ---- A life: ResetLife, InitStateMachine and Enter begin it

void ZombieWalkMinion::OnCreate() {
    ZombieWalkingBase::OnCreate();
    animator = Get<engine::Animator>();
    ragdollHelper.emplace(*GetBoneTransform("Bip001"));
    sm.emplace(this);  // still without states, see InitStateMachine
}

void ZombieWalkMinion::ResetLife() {
    isBehit = false;
    transitionCounter = 0;
    animator->BeginAnew();
    animator->SetSpeed(1);
    animator->SetTrigger("Start");
    BuildUpdateInit();
}

// The explorer has the agent that finds the way. The one in the template only says of which type it is.
void ZombieWalkMinion::BuildUpdateInit() {
    if (const auto agentOfTemplate = Get<engine::NavigationAgent>()) {
        navmeshAgentTypeId = agentOfTemplate->Type();
        agentOfTemplate->DestroyNow();
    }
    isTempAgent = false;
}

void ZombieWalkMinion::InitStateMachine() {
    using enum ZombieState;
    sm.emplace(this);
    sm->RegisterState(Appear, this, &ZombieWalkMinion::StateAppear);
    sm->RegisterState(Idle, this, &ZombieWalkMinion::StateIdle);
    sm->RegisterState(Move, this, &ZombieWalkMinion::StateMove);
    sm->RegisterState(Jump, this, &ZombieWalkMinion::StateJump);
    sm->RegisterState(BeHit, this, &ZombieWalkMinion::StateBeHit);
    sm->RegisterState(Attack, this, &ZombieWalkMinion::StateAttack);
    sm->RegisterState(Dead, this, &ZombieWalkMinion::StateDead);
    sm->RegisterState(LieDown, this, &ZombieWalkMinion::StateLieDown);
    sm->OnStateChanged.Add(this, &ZombieWalkMinion::OnStateChangeHandler);
    myRagdollState = RagdollState::None;  // the enemy can't fall limply before he enters
}

void ZombieWalkMinion::Enter(AppearanceType appType) {
    if (shadow) shadow->SetLocalPosition(ZombieHelper::GetShadowInfo(appType).position);
    Object().SetPlace(zombieStartPos, engine::Rotation::Euler(0, zombieRotateY, 0));
    StartAnim(ZombieHelper::GetZombieAppearInfo(appType).appearType);
    SetMoveSpeed(originalSpeed * animSpeed);
    myRagdollState = RagdollState::All;
    HaveShoutBuff = false;
}

void ZombieWalkMinion::StartAnim(AnimAppearType animType) {
    animator->SetInt("AppearType", engine::Index(animType));
    Trigger(ZombieState::Appear);
}

// A spawn point is above the ground or on it. From the ground, the enemy starts six metres higher.
engine::Routine<> ZombieWalkMinion::Falldown() {
    constexpr float kWait = 0.8f, kFall = 0.6f;                  // seconds
    constexpr float kDeepestGround = 15, kStartAboveGround = 6;  // metres
    const auto below =
        engine::Physics::Raycast(Position(), -Vec3::Up(), kDeepestGround, GlobalLayersMask::GroundMask);
    const bool isAloft = below && below->distance > 1;
    const Vec3 ground = isAloft ? below->point : Position();
    const Vec3 top = Position() + Vec3::Up() * (isAloft ? 0.0f : kStartAboveGround);
    SetPosition(top);
    co_await engine::Seconds(kWait);
    for (float elapsed = 0; elapsed < kFall; elapsed += Time::Delta()) {
        SetPosition(Lerp(top, ground, elapsed / kFall));
        co_await engine::NextFrame();
    }
    SetPosition(ground);
    // An explorer exists already if a hit in the air has ended the entrance early. It must come down, too.
    if (explorer) ForceUpdateNewAgentPos(ground);
}

void ZombieWalkMinion::OnFrame() {
    if (!StepTowardsAction()) return;
    // While the enemy stands up, the helper moves bones that no clip sets, such as the root bone.
    if (ragdollHelper->IsPlaying()) ragdollHelper->Rest();
    transitionCounter -= Time::Delta();
    // An enemy who has burst since the last frame has no explorer any more, without which he can't walk on.
    // So the Dead state has to begin before the state machine runs.
    CheckDead();
    sm->Update(Time::Delta());
    ZombieBase::OnFrame();
    if (isDespawned) return;
    ZombieUpdate();
    CheckAgentType();
    CheckDead();
}

void ZombieWalkMinion::OnLateFrame() {
    ZombieBase::OnLateFrame();
    ragdollHelper->LateUpdate();
}

void ZombieWalkMinion::CheckDead() {
    if (isDeadAlready && !IsIn(ZombieState::Dead)) Trigger(ZombieState::Dead);
}

// ---- The states

void ZombieWalkMinion::Trigger(ZombieState state, bool anim) {
    if (IsIn(ZombieState::Dead)) return;
    // An enemy that is slowed down also dies slowly. For all others the animator gets its full speed back,
    // because a skill that roots enemies may have stopped it.
    if (state == ZombieState::Dead && !beingSlow) animator->SetSpeed(1);
    if (anim) TriggerAnimator(state);
    sm->SwitchState(state);
}

// Before the entrance the state machine has no state, which is -1 there and ZombieState::None here.
ZombieState ZombieWalkMinion::GetCurrentState() const { return ZombieState{std::max(sm->cur_state(), 0)}; }

void ZombieWalkMinion::StateAppear(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        PauseNavigation();
        if (isUpdateColliderWhenAppear) PutBoxOverFeet();
    } else if (phase == Phase::Update) {
        if (CheckAnimState(ZombieState::Idle)) machine.SwitchState(ZombieState::Idle);
    } else if (IsLiving()) {  // the entrance is over
        FindTargetPlayer();
        InitNavigation();
    }
}

void ZombieWalkMinion::StateIdle(StateMachine&, Phase phase) {
    if (phase == Phase::Update && !beLocked) UpdateIdle();  // a skill can lock an enemy in his place
}

// An idle enemy attacks the obstacle in his way, or the player if he is near enough. Otherwise he walks on.
void ZombieWalkMinion::UpdateIdle() {
    if (isInRagdoll) return Trigger(ZombieState::LieDown);
    if (InTransition() || RestsInIdle()) return;
    if (curObs && !isBehit) return Trigger(ZombieState::Attack);
    const bool isReady = RotateTowardsPlayer(Time::Delta()) && !isBehit;
    if (HasLivingTarget() && CanAttackPlayer()) return OnAttackPlayer();
    // An enemy who still turns or flinches also walks on, unless nobody is left to attack.
    const bool staysHere = isReady ? OnOtherIdleState() : !HasLivingTarget();
    if (staysHere) return;
    isNavMoving = false;  // or ResumeNavigation would do nothing
    ResumeNavigation();
    Trigger(ZombieState::Move);
}

bool ZombieWalkMinion::HasLivingTarget() const { return targetPlayer() && !targetPlayer()->isDead(); }

void ZombieWalkMinion::StateMove(StateMachine&, Phase phase) {
    constexpr float kTurnsBeforeWalk = 0.4f;  // seconds
    if (phase == Phase::Enter) moveDelay = kTurnsBeforeWalk;
    if (phase == Phase::Update) UpdateMove();
    if (phase == Phase::Exit) PauseNavigation();
}

// An enemy who walks on first turns for a moment. Then he jumps at his way point, attacks if the player is
// near enough, waits if the explorer stands still, or else walks.
void ZombieWalkMinion::UpdateMove() {
    const float deltaTime = Time::Delta();
    if (beLocked) return Trigger(ZombieState::Idle);
    if (!HasLivingTarget()) FindTargetPlayer();
    if (ApplyNormalRagdoll() || isPushBack || isThrowUp || !explorer) return;
    if (moveDelay > 0) {
        RotateTowardsPlayer(deltaTime);
        moveDelay -= deltaTime;
        if (moveDelay <= 0) SetOut();
    } else if (IsWayPointReached()) {
        if (!TurnsBeforeJump() || CheckAndRotateToWayPoint(*curWayPoint, deltaTime)) JumpDown(*curWayPoint);
    } else if (CanAttackPlayer()) {
        OnAttackPlayer();
    } else if (IsSafeToChangeState() && IsStopable(deltaTime) && !justjumped && !stopbyobstacle) {
        WaitOtherZombies();
    } else {
        UpdateNavigation(/*forceUpdate=*/false, deltaTime);
        OnOtherMoveState();
    }
}

void ZombieWalkMinion::SetOut() {
    stopDelay = kNoStopDelay;
    PutExplorerOnBody();
    explorer->SetTurn(Turn());
    ResumeNavigation();
    UpdateNavigationSpeed(moveSpeed);
    ChooseDestination();
}

// The explorer has stood still for a while, usually because other enemies are in its way.
void ZombieWalkMinion::WaitOtherZombies() {
    Trigger(ZombieState::Idle);
    PauseNavigation();
    moveDelay = MOVE_DELAY_PERIOD;  // has no effect: StateMove sets a new delay when the enemy walks on
}

// Minions can only jump down. They walk past way points at which others climb.
void ZombieWalkMinion::JumpDown(engine::SceneObject& wp) {
    const auto point = wp.Get<ZombieWayPoint>();
    if (point->ActionType == WayPointAction::JumNow) {
        Trigger(ZombieState::Jump);
        return ApplyNewJump(*point);
    }
    curWayPoint = nullptr;
    ChooseDestination();
}

void ZombieWalkMinion::StateJump(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) StopNavigation();
    if (phase != Phase::Update) return;
    UpdateJumpState();
    if (!IsJumping()) Trigger(ZombieState::Move);
}

void ZombieWalkMinion::StateBeHit(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        beHitTimer = BeHitMinTime;
        StartRoutine(ApplyRagdollSoon());
    } else if (phase == Phase::Exit) {
        isBehit = false;
    } else {
        beHitTimer -= Time::Delta();
        if (beHitTimer <= 0 && (HasPlayedThrough() || isInRagdoll)) Trigger(ZombieState::Idle);
    }
}

// If the hit is to knock the enemy down, he falls two frames after he begins to flinch.
engine::Routine<> ZombieWalkMinion::ApplyRagdollSoon() {
    co_await engine::NextFrame();
    co_await engine::NextFrame();
    ApplyNormalRagdoll();
}

// An enemy who flinched during a jump would stop in the air.
bool ZombieWalkMinion::CanFlinch() const { return !IsIn(ZombieState::LieDown) && !IsIn(ZombieState::Jump); }

void ZombieWalkMinion::Flinch() {
    if (!CanFlinch()) return;
    isBehit = true;
    Trigger(ZombieState::BeHit);
}

void ZombieWalkMinion::OnBeHit(ZombiePart, Vec3, double) {
    if (!isBehit) Flinch();
}

// The controller leads back to "Idle" after the blow, and to "Behit" after a hit. This ends the attack.
void ZombieWalkMinion::StateAttack(StateMachine& machine, Phase phase) {
    const bool beginsOrEnds = phase != Phase::Update;
    if (beginsOrEnds) {
        hasAttackPlayer = phase == Phase::Enter;
        return SetupTransition();
    }
    if (InTransition()) return;
    if (CheckAnimState(ZombieState::Idle) || CheckAnimState(ZombieState::BeHit))
        machine.SwitchState(ZombieState::Idle);
    else if (!IsAtObstacle())
        RotateTowardsPlayer(Time::Delta());
}

void ZombieWalkMinion::OnAttackPlayer() {
    if (!IsSafeToChangeState()) return;  // a skill holds or slows the enemy
    if (!HasLivingTarget()) {
        FindTargetPlayer();
    } else if (IsReadyForAttack()) {
        StopNavigation();
        SoundManager::instance()->ZombieAttack(*this, ZOMBIE_TYPE());
        Trigger(AttackState());
    }
}

void ZombieWalkMinion::AttackDone() {
    if (!isDead()) ZombieBase::AttackDone();
}

// One of the four blows with an arm, from LeftHandDown (1) to RightHandUp (4).
AnimAttackType ZombieWalkMinion::GetAttackType() { return AnimAttackType{engine::Random::Range(1, 5)}; }

void ZombieWalkMinion::ObstacleDown() {
    curObs = nullptr;
    Trigger(ZombieState::Move);
}

void ZombieWalkMinion::StateDead(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    HandleDead();  // removes an enemy whose death leaves no body
    LeaveObstacle();
    if (CanRagdoll() && !isDespawned)
        ApplyRagdoll(RagdollBoneType::HumanBone, /*despawn=*/false, /*reuseRagdoll=*/false);
}

void ZombieWalkMinion::StateLieDown(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) IEStandUp = StartRoutine(SetupStandUp());
}

// After two seconds, "StandUp_01" plays if the enemy lies on his back, and "StandUp_02" if on his belly.
engine::Routine<> ZombieWalkMinion::SetupStandUp() {
    co_await engine::Seconds(2);
    RemoveRagdoll(/*EnableAnim=*/false);
    isInRagdoll = false;
    MoveBelowRootBone();
    co_await engine::NextFrame();

    const bool isOnHisBack = bodyPart->Object().Forward().y > 0;
    const char* const rising = isOnHisBack ? "StandUp_01" : "StandUp_02";
    ragdollHelper->Setup();
    animator->SetEnabled(true);
    animator->Play(rising);
    if (shadowRenderer) shadowRenderer->SetEnabled(true);
    co_await engine::Seconds(GetAnimClipTime(rising));
    Trigger(ZombieState::Idle);
}

// ---- The way

// Large enemies have a type of agent that keeps away from narrow places. If no way leads to the player for
// this type, the enemy walks as the usual type until CheckAgentType finds a way.
void ZombieWalkMinion::ChooseDestination() {
    constexpr int kUsualType = 0;
    if (!navAgent || !navAgent->IsOnMesh()) return;
    const Vec3 goal = curWayPoint ? curWayPoint->Position() : OriginalDestination();
    if (!curWayPoint && navAgent->Type() != kUsualType &&
        !engine::Navigation::Path(explorer->Position(), goal, {navAgent->Type(), /*areas=*/{}})
             .IsComplete()) {
        navAgent->SetType(kUsualType);
        isTempAgent = true;
    }
    navAgent->SetDestination(goal);
}

void ZombieWalkMinion::CheckAgentType() {
    constexpr float kBetweenSearches = 2;  // seconds
    if (!isTempAgent || !navAgent) return;
    navmeshTimer -= Time::Delta();
    if (navmeshTimer > 0) return;
    navmeshTimer = kBetweenSearches;
    // Here a path is good enough even if it ends before the goal.
    if (!engine::Navigation::Path(explorer->Position(), navAgent->Destination(),
                                  {navmeshAgentTypeId, /*areas=*/{}}))
        return;
    navAgent->SetType(navmeshAgentTypeId);
    navAgent->SetDestination(navAgent->Destination());
    isTempAgent = false;
}

void ZombieWalkMinion::SetMoveSpeed(float newSpeed) {
    ZombieWalkingBase::SetMoveSpeed(newSpeed);
    if (!IsInitialized() || originalSpeed <= 0) return;
    UpdateNavigationSpeed(moveSpeed);
    // "Speed" is the pace of the walking clips. A large body takes larger steps, so its clips play slower.
    animator->SetFloat("Speed", originalSpeed / Object().Scale().z);
    animator->SetSpeed(moveSpeed / originalSpeed);
}

// ---- The animator

void ZombieWalkMinion::TriggerAnimator(ZombieState state) {
    // A trigger that was set before and not used yet would lead out of the new state at once.
    AnimatorParameterExtensions::ResetAllTriggers(animator);
    switch (state) {
        using enum ZombieState;
        case Idle:
            return TriggerIdle();
        case Move:
            return TriggerMove();
        case Attack:
            return animator->SetTrigger("Attack");
        case BeHit:
            return TriggerBehit();
        case Dead:
            return TriggerDead();
        case Appear:
            return animator->SetTrigger("Appear");
        case Jump:
            return TriggerJump();
        default:
            return;
    }
}

void ZombieWalkMinion::FadeOrTrigger(std::string_view state, float partOfLength) {
    if (fadesToStates)
        FadeTo(state, partOfLength);
    else
        animator->SetTrigger(engine::NameHash(state));
}

void ZombieWalkMinion::TriggerIdle() { FadeOrTrigger("Idle", 0.2f); }
void ZombieWalkMinion::TriggerBehit() { FadeOrTrigger("Behit", 0.2f); }
void ZombieWalkMinion::TriggerJump() { FadeOrTrigger("Jump", 0.1f); }
void ZombieWalkMinion::TriggerMove() { FadeTo(moveSpeed > RunSpeedThreshold ? "Run" : "Walk", 0.15f); }
void ZombieWalkMinion::TriggerDead() { animator->SetTrigger("Dead"); }

void ZombieWalkMinion::FadeTo(std::string_view state, float partOfLength) {
    animator->CrossFade(state, partOfLength * animator->State().length);
}

bool ZombieWalkMinion::Plays(std::string_view state) const {
    return animator->State().name == engine::NameHash(state);
}
bool ZombieWalkMinion::HasPlayedThrough() const {
    return animator->State().progress > 1 && !animator->IsFading();  // 1 is the end of the clip
}

bool ZombieWalkMinion::CheckAnimState(ZombieState state) const {
    switch (state) {
        using enum ZombieState;
        case BeHit:
            return Plays("Behit");
        case Move:
            return Plays("Walk");  // false for an enemy who runs
        case Idle:
            return Plays("Idle");
        default:
            return false;
    }
}

float ZombieWalkMinion::GetAnimClipTime(std::string_view name) const {
    const engine::Controller& controller = *animator->GetController();
    for (const std::string& clip : controller.ClipNames())
        if (clip.find(name) != std::string::npos) return controller.FindClip(clip)->Length();
    return 0;
}

}  // namespace Orvale
