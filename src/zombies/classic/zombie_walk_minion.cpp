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

// ---- A life

void ZombieWalkMinion::OnCreate() {
    ZombieWalkingBase::OnCreate();
    animator = Get<engine::Animator>();
    ragdollHelper.emplace(*GetBoneTransform("Bip001"));
    sm.emplace(this);
}

void ZombieWalkMinion::ResetLife() {
    isBehit = false;
    transitionCounter = 0;
    animator->BeginAnew();
    animator->SetSpeed(1);
    animator->SetTrigger("Start");
    BuildUpdateInit();
}

void ZombieWalkMinion::BuildUpdateInit() {
    if (const auto own = Get<engine::NavigationAgent>()) {
        navmeshAgentTypeId = own->Type();
        own->DestroyNow();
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
    myRagdollState = RagdollState::None;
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

engine::Routine<> ZombieWalkMinion::Falldown() {
    constexpr float kFall = 0.6f;  // seconds
    const auto below = engine::Physics::Raycast(Position(), -Vec3::Up(), 15, GlobalLayersMask::GroundMask);
    const bool isAloft = below && below->distance > 1;
    const Vec3 ground = isAloft ? below->point : Position(),
               top = Position() + Vec3::Up() * (isAloft ? 0.0f : 6.0f);
    SetPosition(top);
    co_await engine::Seconds(0.8f);
    for (float elapsed = 0; elapsed < kFall; elapsed += Time::Delta()) {
        SetPosition(Lerp(top, ground, elapsed / kFall));
        co_await engine::NextFrame();
    }
    SetPosition(ground);
    if (explorer) ForceUpdateNewAgentPos(ground);  // a hit in the air has ended its entrance early
}

void ZombieWalkMinion::OnFrame() {
    if (!StepTowardsAction()) return;
    if (ragdollHelper->IsPlaying()) ragdollHelper->Rest();  // no clip would set its root bone back
    transitionCounter -= Time::Delta();
    CheckDead();  // whoever was taken away as he fell has no explorer to go on with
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

// ---- Its states

void ZombieWalkMinion::Trigger(ZombieState state, bool anim) {
    if (IsIn(ZombieState::Dead)) return;
    if (state == ZombieState::Dead && !beingSlow) animator->SetSpeed(1);  // roots hold only the living
    if (anim) TriggerAnimator(state);
    sm->SwitchState(state);
}

ZombieState ZombieWalkMinion::GetCurrentState() const { return ZombieState{std::max(sm->cur_state(), 0)}; }

void ZombieWalkMinion::StateAppear(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        PauseNavigation();
        if (isUpdateColliderWhenAppear) PutBoxOverFeet();
    } else if (phase == Phase::Update) {
        if (CheckAnimState(ZombieState::Idle)) machine.SwitchState(ZombieState::Idle);
    } else if (IsLiving()) {
        FindTargetPlayer();
        InitNavigation();
    }
}

void ZombieWalkMinion::StateIdle(StateMachine&, Phase phase) {
    if (phase == Phase::Update && !beLocked) UpdateIdle();
}

void ZombieWalkMinion::UpdateIdle() {
    if (isInRagdoll) return Trigger(ZombieState::LieDown);
    if (InTransition() || RestsInIdle()) return;
    if (curObs && !isBehit) return Trigger(ZombieState::Attack);
    const bool isReady = RotateTowardsPlayer(Time::Delta()) && !isBehit;
    if (HasLivingTarget() && CanAttackPlayer()) return OnAttackPlayer();
    if (isReady ? OnOtherIdleState() : !HasLivingTarget()) return;
    isNavMoving = false;
    ResumeNavigation();
    Trigger(ZombieState::Move);
}

bool ZombieWalkMinion::HasLivingTarget() const { return targetPlayer() && !targetPlayer()->isDead(); }

void ZombieWalkMinion::StateMove(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) moveDelay = 0.4f;
    if (phase == Phase::Update) UpdateMove();
    if (phase == Phase::Exit) PauseNavigation();
}

void ZombieWalkMinion::UpdateMove() {
    const float deltaTime = Time::Delta();
    if (beLocked) return Trigger(ZombieState::Idle);
    if (!HasLivingTarget()) FindTargetPlayer();
    if (ApplyNormalRagdoll() || isPushBack || isThrowUp || !explorer) return;
    if (moveDelay > 0) {
        RotateTowardsPlayer(deltaTime);
        if ((moveDelay -= deltaTime) <= 0) SetOut();
    } else if (IsWayPointReached()) {
        if (!TurnsBeforeJump() || CheckAndRotateToWayPoint(*curWayPoint, deltaTime)) JumpDown(*curWayPoint);
    } else if (CanAttackPlayer()) {
        OnAttackPlayer();
    } else if (IsSafeToChangeState() && IsStopable(deltaTime) && !justjumped && !stopbyobstacle) {
        WaitOtherZombies();
    } else {
        UpdateNavigation(false, deltaTime);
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

void ZombieWalkMinion::WaitOtherZombies() {
    Trigger(ZombieState::Idle);
    PauseNavigation();
    moveDelay = MOVE_DELAY_PERIOD;
}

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
    } else if ((beHitTimer -= Time::Delta()) <= 0 && (HasPlayedThrough() || isInRagdoll)) {
        Trigger(ZombieState::Idle);
    }
}

engine::Routine<> ZombieWalkMinion::ApplyRagdollSoon() {
    co_await engine::NextFrame();
    co_await engine::NextFrame();
    ApplyNormalRagdoll();
}

// In the air it would stay there.
bool ZombieWalkMinion::CanFlinch() const { return !IsIn(ZombieState::LieDown) && !IsIn(ZombieState::Jump); }

void ZombieWalkMinion::Flinch() {
    if (!CanFlinch()) return;
    isBehit = true;
    Trigger(ZombieState::BeHit);
}

void ZombieWalkMinion::OnBeHit(ZombiePart, Vec3, double) {
    if (!isBehit) Flinch();
}

void ZombieWalkMinion::StateAttack(StateMachine& machine, Phase phase) {
    if (phase != Phase::Update) {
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
    if (!IsSafeToChangeState()) return;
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

AnimAttackType ZombieWalkMinion::GetAttackType() { return AnimAttackType{engine::Random::Range(1, 5)}; }

void ZombieWalkMinion::ObstacleDown() {
    curObs = nullptr;
    Trigger(ZombieState::Move);
}

void ZombieWalkMinion::StateDead(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    HandleDead();
    LeaveObstacle();
    if (CanRagdoll() && !isDespawned) ApplyRagdoll(RagdollBoneType::HumanBone, false, false);
}

void ZombieWalkMinion::StateLieDown(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) IEStandUp = StartRoutine(SetupStandUp());
}

engine::Routine<> ZombieWalkMinion::SetupStandUp() {
    co_await engine::Seconds(2);
    RemoveRagdoll(false);
    isInRagdoll = false;
    MoveBelowRootBone();
    co_await engine::NextFrame();

    const char* const rising = bodyPart->Object().Forward().y > 0 ? "StandUp_01" : "StandUp_02";
    ragdollHelper->Setup();
    animator->SetEnabled(true);
    animator->Play(rising);
    if (shadowRenderer) shadowRenderer->SetEnabled(true);
    co_await engine::Seconds(GetAnimClipTime(rising));
    Trigger(ZombieState::Idle);
}

// ---- Where it goes

void ZombieWalkMinion::ChooseDestination() {
    if (!navAgent || !navAgent->IsOnMesh()) return;
    const Vec3 goal = curWayPoint ? curWayPoint->Position() : OriginalDestination();
    if (!curWayPoint && navAgent->Type() != 0 &&
        !engine::Navigation::Path(explorer->Position(), goal, {navAgent->Type(), {}}).IsComplete()) {
        navAgent->SetType(0);
        isTempAgent = true;
    }
    navAgent->SetDestination(goal);
}

void ZombieWalkMinion::CheckAgentType() {
    if (!isTempAgent || !navAgent || (navmeshTimer -= Time::Delta()) > 0) return;
    navmeshTimer = 2;
    if (!engine::Navigation::Path(explorer->Position(), navAgent->Destination(), {navmeshAgentTypeId, {}}))
        return;
    navAgent->SetType(navmeshAgentTypeId);
    navAgent->SetDestination(navAgent->Destination());
    isTempAgent = false;
}

void ZombieWalkMinion::SetMoveSpeed(float newSpeed) {
    ZombieWalkingBase::SetMoveSpeed(newSpeed);
    if (!IsInitialized() || originalSpeed <= 0) return;
    UpdateNavigationSpeed(moveSpeed);
    animator->SetFloat("Speed", originalSpeed / Object().Scale().z);  // a large one takes large steps
    animator->SetSpeed(moveSpeed / originalSpeed);
}

// ---- Its animator

void ZombieWalkMinion::TriggerAnimator(ZombieState state) {
    AnimatorParameterExtensions::ResetAllTriggers(animator);  // one left over would undo this state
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

void ZombieWalkMinion::TriggerIdle() { fadesToStates ? FadeTo("Idle", 0.2f) : animator->SetTrigger("Idle"); }
void ZombieWalkMinion::TriggerBehit() {
    fadesToStates ? FadeTo("Behit", 0.2f) : animator->SetTrigger("Behit");
}
void ZombieWalkMinion::TriggerJump() { fadesToStates ? FadeTo("Jump", 0.1f) : animator->SetTrigger("Jump"); }
void ZombieWalkMinion::TriggerMove() { FadeTo(moveSpeed > RunSpeedThreshold ? "Run" : "Walk", 0.15f); }
void ZombieWalkMinion::TriggerDead() { animator->SetTrigger("Dead"); }

void ZombieWalkMinion::FadeTo(std::string_view state, float partOfLength) {
    animator->CrossFade(state, partOfLength * animator->State().length);
}

bool ZombieWalkMinion::Plays(std::string_view state) const {
    return animator->State().name == engine::NameHash(state);
}
bool ZombieWalkMinion::HasPlayedThrough() const {
    return animator->State().progress > 1 && !animator->IsFading();
}

bool ZombieWalkMinion::CheckAnimState(ZombieState state) const {
    using enum ZombieState;
    return state == BeHit ? Plays("Behit") : state == Move ? Plays("Walk") : state == Idle && Plays("Idle");
}

float ZombieWalkMinion::GetAnimClipTime(std::string_view name) const {
    const engine::Controller& controller = *animator->GetController();
    for (const std::string& clip : controller.ClipNames())
        if (clip.find(name) != std::string::npos) return controller.FindClip(clip)->Length();
    return 0;
}

}  // namespace Orvale
