#include "zombies/classic/zombie_walking_base.h"

#include "battle/gameplay.h"
#include "battle/level/victim.h"
#include "battle/level/zombie_destination_limit.h"
#include "battle/props/obstacle_base.h"
#include "core/is_one_of.h"
#include "engine/animation/animator.h"
#include "engine/animation/clip.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/spawn_pool.h"
#include "game/d_system.h"
#include "game/helpers/c_debug.h"
#include "zombies/classic/zombie_state_manager.h"

namespace Orvale {

using engine::Navigation, engine::Random, engine::Rotation, engine::Time, engine::Vec3;

DESCRIBE(ZombieWalkingBase, prepareJumpOriginalDuration, jumpActionAnimOriginalDuration,
         fallingAnimOriginalDuration)

void ZombieWalkingBase::OnCreate() {
    ZombieBase::OnCreate();
    FindBoxCollider();
    fallDownHeight = 5;  // metres from which a ragdoll drops in, unless the spawn point says otherwise
    if (Get<engine::Animator>()) return;
    // A ragdoll moves all bones, but most clips move only some. This clip contains every bone below the root
    // (Bip001), so that the clip player also puts back those that no other clip moves.
    if (const ObjectRef root = GetBoneTransform("Bip001"))
        Object().GetOrAdd<engine::ClipPlayer>()->Add(engine::Clip::Holding(Object(), *root, /*seconds=*/0.5f),
                                                     "LieDown");
}

void ZombieWalkingBase::FindBoxCollider() {
    if (!boxCollider) boxCollider = Get<engine::BoxCollider>();
}

// ---- The explorer. The number in a call of Navigation::Nearest is the farthest distance in metres.

engine::SpawnPool& ZombieWalkingBase::explorerPool() { return engine::SpawnPool::Named("Explorers"); }

void ZombieWalkingBase::InitNavigation() {
    GiveBackExplorer();
    isFear = justjumped = false;
    stopDelay = kNoStopDelay;
    const int type = GetNavMeshAgentId();
    const bool hasUsualMesh = type == 0;  // the map has loaded it already
    if (!hasUsualMesh) Gameplay::instance()->LoadNavMesh(type);
    explorer = explorerPool().Spawn(DSystem::instance()->explorerPrefab,
                                    Navigation::Nearest(Position(), 1).value_or(Position()), Turn());
    navAgent = explorer->Get<engine::NavigationAgent>();
    navAgent->SetType(type);
    navAgent->SetBaseOffset(BASE_OFFSET());
    navAgent->SetRadius(AGENT_RADIUS());
    navAgent->SetHeight(AGENT_HEIGHT());
    navAgent->SetPriority(AGENT_PRIORITY());
    navAgent->SetAngularSpeed(ANGULARSPEED());
    navAgent->SetEnabled(true);
    ChooseDestination();
    navAgent->SetStopped(true);
    isNavMoving = false;
}

void ZombieWalkingBase::GiveBackExplorer() {
    navAgent = nullptr;
    isNavMoving = false;
    const ObjectRef used = std::exchange(explorer, nullptr);
    if (!used) return;
    explorerPool().GiveBack(*used);
    used->SetPosition(Gameplay::ZOMBIE_HIDDEN_PLACE);
}

bool ZombieWalkingBase::IsOnNavMesh() const {
    return explorer && Navigation::Nearest(explorer->Position(), 1);
}
bool ZombieWalkingBase::IsMovable() const { return navAgent && navAgent->IsEnabled(); }
bool ZombieWalkingBase::HasActiveAgent() const { return navAgent && navAgent->IsActive(); }

bool ZombieWalkingBase::SetNavigationMaxSpeed(float maxSpeed) {
    if (!navAgent || std::abs(navAgent->Speed() - maxSpeed) < 0.001f) return false;
    navAgent->SetSpeed(maxSpeed);
    navAgent->SetAcceleration(2 * maxSpeed);  // reaches this speed in half a second
    if (const Vec3 velocity = navAgent->Velocity(); velocity.Length() > maxSpeed)
        navAgent->SetVelocity(velocity.Normalized() * maxSpeed);
    navAgent->SetRadius(AGENT_RADIUS());  // some kinds need more room when they run
    return true;
}

void ZombieWalkingBase::SetMoveSpeed(float newSpeed) {
    if (!IsInitialized()) return;
    ZombieBase::SetMoveSpeed(newSpeed);
    SetNavigationMaxSpeed(newSpeed);
}

// ---- Stopping and going on

void ZombieWalkingBase::PauseNavigation() {
    if (isNavMoving && HasActiveAgent() && IsOnNavMesh()) StopNavigation();
}

void ZombieWalkingBase::StopNavigation() {
    if (!navAgent) return;
    navAgent->SetStopped(true);
    navAgent->SetVelocity({});
    isNavMoving = false;
}

void ZombieWalkingBase::ResumeNavigation() {
    if (isNavMoving || !explorer || !explorer->IsActive()) return;
    if (!navAgent->IsEnabled() && IsOnNavMesh()) navAgent->SetEnabled(true);
    if (!navAgent->IsOnMesh()) return;
    navAgent->SetStopped(false);
    isNavMoving = true;
    if (!isFear) ChooseDestination();
}

// The argument, a duration, is ignored.
void ZombieWalkingBase::StopZombie(float) {
    rushAttack = false;
    SetMoveSpeed(originalSpeed);
    PauseNavigation();
}

engine::Routine<> ZombieWalkingBase::AutoResetNavigation(float duration) {
    co_await engine::Seconds(duration);
    if (!isDead()) ResumeNavigation();
}

// The explorer begins to stand when it is nearer than STOPPING_DISTANCE to the body. `stopMarker` keeps the
// body's place at that moment, and the explorer stands as long as it stays that near to the marker.
bool ZombieWalkingBase::IsStopable(float deltaTime) {
    constexpr float kStopsAtOnce = -0.1f;  // ends the wait: the next call can return true
    if (!explorer) return true;
    if (!navAgent->IsEnabled()) {
        stopDelay = kStopsAtOnce;
    } else if (Distance(stopDelay > 0 ? stopMarker : Position(), explorer->Position()) >=
               STOPPING_DISTANCE()) {
        stopDelay = kNoStopDelay;
    } else if (stopDelay == kNoStopDelay) {
        stopDelay = STOP_DELAY_PERIOD;
        stopMarker = Position();
    } else if (stopDelay > 0) {
        stopDelay -= deltaTime;
    } else {
        return true;
    }
    return false;
}

// ---- The body and the explorer

void ZombieWalkingBase::UpdateNavigation(bool forceUpdate, float deltaTime) {
    if (IsMoveToPosition) return;
    UpdateNavigationPosition(forceUpdate, deltaTime);
    SetTurn(GetFollowingRot());
    CheckFearMove();
    // The body also follows in the frames until the next step of physics. Half a step is added as a reserve.
    followsUntil = forceUpdate ? 0 : Time::Now() + 1.5f * Time::PhysicsStep();
}

void ZombieWalkingBase::FollowBetweenSteps() {
    const bool isThrown = isPushBack || isThrowUp || isInRagdoll || isAffectZeroGravity || !IsLiving();
    if (Time::Now() < followsUntil && !isThrown)
        UpdateNavigationPosition(/*forceUpdate=*/false, Time::Delta());
}

void ZombieWalkingBase::UpdateNavigationPosition(bool forceUpdate, float deltaTime) {
    constexpr float kCatchingUp = 1.5f;  // how much faster than the explorer the body can be
    if (IsMoveToPosition) return;        // a skill pulls the body
    if (forceUpdate) return SetPosition(GetFollowingPos());
    if (!IsMovable()) return;
    ChooseDestinationIfNone();
    SetPosition(MoveTowards(Position(), GetFollowingPos(), kCatchingUp * navAgent->Speed() * deltaTime));
}

void ZombieWalkingBase::ChooseDestinationIfNone() {
    if (!navAgent->HasPath() && !navAgent->IsPathPending() && !isFear) ChooseDestination();
}

void ZombieWalkingBase::PutExplorerOnBody() {
    if (explorer && !navAgent->Warp(Position())) explorer->SetPosition(Position());
}

void ZombieWalkingBase::CheckResetNavPos() {
    constexpr float kTooFar = 0.5f, kAhead = 0.1f;  // metres
    if (explorer && Distance(explorer->Position(), Position()) > kTooFar)
        navAgent->Warp(Position() + Object().Forward() * kAhead);
}

void ZombieWalkingBase::ForceUpdateNewAgentPos(Vec3 targetPos) {
    if (!explorer || !explorer->IsActive()) return;
    // If there is ground within a metre, the explorer goes to `targetPos` itself.
    const auto place = Navigation::Nearest(targetPos, 1) ? targetPos : Navigation::Nearest(targetPos, 4);
    if (place && !navAgent->Warp(*place)) explorer->SetPosition(*place);
}

void ZombieWalkingBase::ForceFollowPosition(Vec3 toFollowPos) {
    constexpr float kPull = 1;  // seconds
    if (!navAgent || !navAgent->IsOnMesh()) return;
    const auto point = Navigation::Nearest(toFollowPos, 2);
    // Without ground near the place, the enemy stays where he is.
    if (!point) return engine::log::Error(" fix this ");
    navAgent->Warp(*point);
    navAgent->SetDestination(*point);
    // Kinds that stop now and then choose a new destination after each stop. The others need one now.
    const auto goOn = [this] {
        if (!isFear) ChooseDestination();
    };
    engine::Tween::Move(Object(), *point, kPull).Ease(engine::Ease::OutCubic).OnEnd(goOn);
}

void ZombieWalkingBase::OnNearTargetOffset(Vec3 offset) {
    ZombieBase::OnNearTargetOffset(offset);
    if (explorer) explorer->SetPosition(explorer->Position() + offset);
}

void ZombieWalkingBase::UpdateMoveToPosition() {
    ZombieBase::UpdateMoveToPosition();
    if (IsMoveToPosition) CheckResetNavPos();
}

// ---- Where the enemy goes and looks

// The enemy goes to his way point first. Without one, he goes to the place that the mission's script names,
// or else to a place near the player.
void ZombieWalkingBase::ChooseDestination() {
    if (!navAgent || !navAgent->IsOnMesh()) return;
    const bool isSentByScript = curBehavior == ZombieBehavior::Move || HasVictim();
    if (curWayPoint)
        navAgent->SetDestination(curWayPoint->Position());
    else if (isSentByScript)
        navAgent->SetDestination(ShuffledTarget());
    else
        navAgent->SetDestination(ShuffledDestination());
}

void ZombieWalkingBase::Teleport(Vec3 pos) {
    if (navAgent) navAgent->Warp(pos);
    SetPosition(pos);
}

void ZombieWalkingBase::PutBoxOverFeet() {
    const Vec3 feet = Object().ToLocal(GetBoneTransform("Bip001/Bip001 Footsteps")->Position());
    boxCollider->SetCentre(feet + kBoxCentre);
    if (shadow) shadow->SetLocalPosition({feet.x, 0.01f, feet.z});  // just above the ground
}

Vec3 ZombieWalkingBase::ShuffledTarget() const {
    const float distance = Random::Range(0.0f, curTargetPosRadius);
    const Vec3 direction = Rotation::Euler(0, static_cast<float>(Random::Range(0, 360)), 0).Forward();
    return Navigation::Nearest(CurTargetPos + direction * distance, 0.5f).value_or(CurTargetPos);
}

bool ZombieWalkingBase::IsWayPointReached() const {
    constexpr float kReached = 0.2f;  // metres
    return curWayPoint && explorer && Distance(explorer->Position(), curWayPoint->Position()) <= kReached;
}

bool ZombieWalkingBase::CheckAndRotateToWayPoint(const engine::SceneObject& dir, float deltaTime) {
    constexpr float kTolerance = 30;  // degrees
    return CheckAngle(kTolerance, dir.Forward(), deltaTime);
}

bool ZombieWalkingBase::CheckAngle(float checkAngle, Vec3 direction, float deltaTime) {
    constexpr float kTurnRate = 10;  // higher is faster; at 10, most of the turn takes 0.1 seconds
    if (Angle(direction, Object().Forward()) <= checkAngle) return true;
    SetTurn(Slerp(Turn(), Rotation::Look(direction), engine::Clamp01(deltaTime * kTurnRate)));
    return false;
}

void ZombieWalkingBase::RotateTowardsVictim(float deltaTime) {
    constexpr float kTolerance = 10;  // degrees
    if (curVictim) CheckAngle(kTolerance, curVictim->Position() - Position(), deltaTime);
}

bool ZombieWalkingBase::RotateTowardsPlayer(float deltaTime) {
    return DSystem::instance()->IsGameEnd() ||
           CheckAngle(FacingTolerance(), GetHorizontalDir(GetTargetPosition()), deltaTime);
}

void ZombieWalkingBase::FaceWhatItStrikes(float deltaTime) {
    if (!IsAtObstacle() && !HasVictim()) RotateTowardsPlayer(deltaTime);
    RotateTowardsVictim(deltaTime);
}

// In spite of its name, turns the enemy away from the target: he comes out of a portal backwards.
void ZombieWalkingBase::LookAtTarget() {
    if (!targetPlayer()) return;
    SetTurn(Rotation::Look(-GetHorizontalDir(GetTargetPosition())));
    if (explorer) explorer->SetTurn(Turn());
}

// Supposes that the enemy walks straight on towards the player, until he is near enough to strike.
Vec3 ZombieWalkingBase::GetExtimatePositionByTime(float time) {
    constexpr float kStopsWithin = 0.75f;  // of the range of his attack
    if (GetCurrentState() != ZombieState::Move || !navAgent) return Position();
    const Vec3 toPlayer = ZombieDestinationLimit::Instance()->Position() - Position();
    const float longestWalk = toPlayer.Length() - kStopsWithin * GetAttackRange();
    return Position() + toPlayer.Normalized() * std::min(navAgent->Speed() * time, longestWalk);
}

// ---- Obstacles such as fences

void ZombieWalkingBase::AttackObstacle(ObstacleBase& obs) {
    if (!obs.IsStanding()) return;
    stopbyobstacle = true;
    CDebug::Log("AttackObstacle " + Name());
    StopNavigation();
    ZombieClassic::AttackObstacle(obs);
}

void ZombieWalkingBase::ObstacleDown() {
    // While a blow is under way, `curObs` stays. Otherwise AttackDone would hit the player instead.
    if (stateManager->currentState != ZombieState::Attack) curObs = nullptr;
    stateManager->UnLockAll();
    stateManager->Idle();
    // Other kinds clear `stopbyobstacle` when they walk on, in ZombieWalk::UpdateMove.
    if (IsOneOf(ZOMBIE_TYPE(), {ZombieModel::Toad, ZombieModel::Boomer})) stopbyobstacle = false;
}

}  // namespace Orvale
