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
    fallDownHeight = 5;
    if (Get<engine::Animator>()) return;
    // A ragdoll moves bones that no clip does: with this clip the player knows them all, and sets them back.
    if (const ObjectRef root = GetBoneTransform("Bip001"))
        Object().GetOrAdd<engine::ClipPlayer>()->Add(engine::Clip::Holding(Object(), *root, 0.5f), "LieDown");
}

void ZombieWalkingBase::FindBoxCollider() {
    if (!boxCollider) boxCollider = Get<engine::BoxCollider>();
}

// ---- The explorer

engine::SpawnPool& ZombieWalkingBase::explorerPool() { return engine::SpawnPool::Named("Explorers"); }

void ZombieWalkingBase::InitNavigation() {
    GiveBackExplorer();
    isFear = justjumped = false;
    stopDelay = kNoStopDelay;
    const int type = GetNavMeshAgentId();
    if (type != 0) Gameplay::instance()->LoadNavMesh(type);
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
    navAgent->SetAcceleration(2 * maxSpeed);
    if (const Vec3 velocity = navAgent->Velocity(); velocity.Length() > maxSpeed)
        navAgent->SetVelocity(velocity.Normalized() * maxSpeed);
    navAgent->SetRadius(AGENT_RADIUS());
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

void ZombieWalkingBase::StopZombie(float) {
    rushAttack = false;
    SetMoveSpeed(originalSpeed);
    PauseNavigation();
}

engine::Routine<> ZombieWalkingBase::AutoResetNavigation(float duration) {
    co_await engine::Seconds(duration);
    if (!isDead()) ResumeNavigation();
}

bool ZombieWalkingBase::IsStopable(float deltaTime) {
    if (!explorer) return true;
    if (!navAgent->IsEnabled()) {
        stopDelay = -0.1f;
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
    followsUntil = forceUpdate ? 0 : Time::Now() + 1.5f * Time::PhysicsStep();
}

void ZombieWalkingBase::FollowBetweenSteps() {
    const bool isThrown = isPushBack || isThrowUp || isInRagdoll || isAffectZeroGravity || !IsLiving();
    if (Time::Now() < followsUntil && !isThrown) UpdateNavigationPosition(false, Time::Delta());
}

void ZombieWalkingBase::UpdateNavigationPosition(bool forceUpdate, float deltaTime) {
    constexpr float kCatchingUp = 1.5f;  // times its agent's speed
    if (IsMoveToPosition) return;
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
    if (explorer && Distance(explorer->Position(), Position()) > 0.5f)
        navAgent->Warp(Position() + Object().Forward() * 0.1f);
}

void ZombieWalkingBase::ForceUpdateNewAgentPos(Vec3 targetPos) {
    if (!explorer || !explorer->IsActive()) return;
    const auto place = Navigation::Nearest(targetPos, 1) ? targetPos : Navigation::Nearest(targetPos, 4);
    if (place && !navAgent->Warp(*place)) explorer->SetPosition(*place);
}

void ZombieWalkingBase::ForceFollowPosition(Vec3 toFollowPos) {
    if (!navAgent || !navAgent->IsOnMesh()) return;
    const auto point = Navigation::Nearest(toFollowPos, 2);
    if (!point) return engine::log::Error(" fix this ");
    navAgent->Warp(*point);
    navAgent->SetDestination(*point);
    engine::Tween::Move(Object(), *point, 1).Ease(engine::Ease::OutCubic).OnEnd([this] {
        if (!isFear) ChooseDestination();  // those that never stop to wait would stay there
    });
}

void ZombieWalkingBase::OnNearTargetOffset(Vec3 offset) {
    ZombieBase::OnNearTargetOffset(offset);
    if (explorer) explorer->SetPosition(explorer->Position() + offset);
}

void ZombieWalkingBase::UpdateMoveToPosition() {
    ZombieBase::UpdateMoveToPosition();
    if (IsMoveToPosition) CheckResetNavPos();
}

// ---- Where it goes and looks

void ZombieWalkingBase::ChooseDestination() {
    if (!navAgent || !navAgent->IsOnMesh()) return;
    navAgent->SetDestination(curWayPoint                                          ? curWayPoint->Position()
                             : curBehavior == ZombieBehavior::Move || HasVictim() ? ShuffledTarget()
                                                                                  : ShuffledDestination());
}

void ZombieWalkingBase::Teleport(Vec3 pos) {
    if (navAgent) navAgent->Warp(pos);
    SetPosition(pos);
}

void ZombieWalkingBase::PutBoxOverFeet() {
    const Vec3 feet = Object().ToLocal(GetBoneTransform("Bip001/Bip001 Footsteps")->Position());
    boxCollider->SetCentre(feet + kBoxCentre);
    if (shadow) shadow->SetLocalPosition({feet.x, 0.01f, feet.z});
}

Vec3 ZombieWalkingBase::ShuffledTarget() const {
    const float distance = Random::Range(0.0f, curTargetPosRadius);
    const Vec3 direction = Rotation::Euler(0, static_cast<float>(Random::Range(0, 360)), 0).Forward();
    return Navigation::Nearest(CurTargetPos + direction * distance, 0.5f).value_or(CurTargetPos);
}

bool ZombieWalkingBase::IsWayPointReached() const {
    return curWayPoint && explorer && Distance(explorer->Position(), curWayPoint->Position()) <= 0.2f;
}

bool ZombieWalkingBase::CheckAndRotateToWayPoint(const engine::SceneObject& dir, float deltaTime) {
    return CheckAngle(30, dir.Forward(), deltaTime);
}

bool ZombieWalkingBase::CheckAngle(float checkAngle, Vec3 direction, float deltaTime) {
    if (Angle(direction, Object().Forward()) <= checkAngle) return true;
    SetTurn(Slerp(Turn(), Rotation::Look(direction), engine::Clamp01(deltaTime * 10)));
    return false;
}

void ZombieWalkingBase::RotateTowardsVictim(float deltaTime) {
    if (curVictim) CheckAngle(10, curVictim->Position() - Position(), deltaTime);
}

bool ZombieWalkingBase::RotateTowardsPlayer(float deltaTime) {
    return DSystem::instance()->IsGameEnd() ||
           CheckAngle(FacingTolerance(), GetHorizontalDir(GetTargetPosition()), deltaTime);
}

void ZombieWalkingBase::FaceWhatItStrikes(float deltaTime) {
    if (!IsAtObstacle() && !HasVictim()) RotateTowardsPlayer(deltaTime);
    RotateTowardsVictim(deltaTime);
}

// Out of a portal it comes with its back to the target.
void ZombieWalkingBase::LookAtTarget() {
    if (!targetPlayer()) return;
    SetTurn(Rotation::Look(-GetHorizontalDir(GetTargetPosition())));
    if (explorer) explorer->SetTurn(Turn());
}

Vec3 ZombieWalkingBase::GetExtimatePositionByTime(float time) {
    if (GetCurrentState() != ZombieState::Move || !navAgent) return Position();
    const Vec3 way = ZombieDestinationLimit::Instance()->Position() - Position();
    return Position() +
           way.Normalized() * std::min(navAgent->Speed() * time, way.Length() - 0.75f * GetAttackRange());
}

// ---- What stands in its way

void ZombieWalkingBase::AttackObstacle(ObstacleBase& obs) {
    if (!obs.IsStanding()) return;
    stopbyobstacle = true;
    CDebug::Log("AttackObstacle " + Name());
    StopNavigation();
    ZombieClassic::AttackObstacle(obs);
}

void ZombieWalkingBase::ObstacleDown() {
    if (stateManager->currentState != ZombieState::Attack) curObs = nullptr;
    stateManager->UnLockAll();
    stateManager->Idle();
    if (IsOneOf(ZOMBIE_TYPE(), {ZombieModel::Toad, ZombieModel::Boomer})) stopbyobstacle = false;
}

}  // namespace Orvale
