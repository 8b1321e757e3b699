#include "battle/level/way_point_path.h"
#include "battle/level/zombie_destination_limit.h"
#include "battle/props/obstacle_base.h"
#include "config/tables/enemies/config_zombie.h"
#include "core/is_one_of.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/physics.h"
#include "game/d_system.h"
#include "game/helpers/d_define.h"
#include "zombies/d_anim_param.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

using engine::Random, engine::Rotation, engine::Time, engine::Vec3;

// If the table says `applyRootMotion`, the walking clip itself moves the enemy forward ("root motion"), and
// his navigation agent (`NewAgent`) only steers. Otherwise the agent moves him.

// ---- The navigation agent

void ZombieNormalNew::InitAgent() {
    NewAgent->SetBaseOffset(0);
    NewAgent->SetAcceleration(10);   // metres a second squared
    NewAgent->SetAngularSpeed(240);  // degrees a second
    // The agent that looks for a free place hardly walks, but lets others push it aside at once.
    CheckAgent->SetSpeed(0.1f);
    CheckAgent->SetAcceleration(1000);
    CheckAgent->SetAngularSpeed(1000);
}

void ZombieNormalNew::SetAgentEnable(bool value) {
    cacheAgentEnable = NewAgent->IsEnabled();
    NewAgent->SetEnabled(value);
    NewAgent->SetMovesObject(value);
    NewAgent->SetTurnsObject(value);
    if (!value) return;
    // Without a navigation mesh below him the enemy can't walk. Maybe the scene has not switched it on yet.
    if (!NewAgent->IsOnMesh()) return DSystem::instance()->ActiveNavMesh();
    NewAgent->ResetPath();
    ResetCheckPositionAvailable();
}

void ZombieNormalNew::SetAgentIsStopped(bool value) {
    wasWalking = false;
    if (!NewAgent->IsEnabled()) return;
    NewAgent->SetStopped(value);
    if (value)
        NewAgent->SetVelocity({});
    else
        ResetCheckPositionAvailable();
}

// A freeze or a push stops the agent. Usually the agent goes on when the animator enters the state of
// walking. But the freeze may begin and end within this state. So `wasWalking` remembers whether the enemy
// walked before, and ContinueWalk lets the agent go on.
void ZombieNormalNew::InterruptWalk() {
    const bool walked = wasWalking || (NewAgent->IsEnabled() && !NewAgent->IsStopped());
    SetAgentIsStopped(true);
    wasWalking = walked;
}

void ZombieNormalNew::ContinueWalk() {
    if (wasWalking && !beingFrozen && !isPushBack && !isThrowUp) SetAgentIsStopped(false);
    NewAgent->ResetPath();
}

// Near his target, on his way to a jump and as a crawler, the enemy is moved by the agent, which is more
// exact than a clip.
void ZombieNormalNew::SetAgentSpeed() {
    constexpr float kExactWithin = 5;  // metres from the target
    if (WayPointPath)
        SetApplyRootMotion(false);
    else if (bodyState == BodyState::Full)
        SetApplyRootMotion(curDistanceToTarget >= kExactWithin && zombieConfig->applyRootMotion);
    ApplyAgentSpeed();
}

void ZombieNormalNew::ApplyAgentSpeed() {
    if (!animator->MovesObject()) return NewAgent->SetSpeed(moveSpeed);
    constexpr float kOnlySteers = 0.1f;  // metres a second; the clip does the rest
    NewAgent->SetSpeed(moveSpeed > 0 ? kOnlySteers : 0);
    if (moveSpeed <= 0) SetAgentIsStopped(true);
}

// An enemy who has reached his target makes no room for others, so he gets the highest priority, 1.
void ZombieNormalNew::SetAgentPriority(int priority) {
    NewAgent->SetPriority(IsTargetReached(/*raycast=*/true) ? 1 : priority);
}
void ZombieNormalNew::SetAgentQuality(engine::Avoidance type) { NewAgent->SetAvoidance(type); }

// ---- Speed

void ZombieNormalNew::CalcularMoveSpeed(bool randomAnim) {
    // With root motion, the agent adds this speed to that of the clip (see ApplyAgentSpeed).
    constexpr float kSpeedOfAgent = 0.1f;  // metres a second
    moveSpeed = originalSpeed - (zombieConfig->applyRootMotion ? kSpeedOfAgent : 0);
    if (zombieEquipmentNew) moveSpeed += zombieEquipmentNew->GetMoveSpeedBonus();
    moveSpeed *= moveSpeedBuff;
    ApplyMoveSpeed(randomAnim);
    // The clips were chosen for his full speed. So an enemy who is slowed or held walks on in the same way
    // afterwards.
    moveSpeed *= beingRoot ? 0 : animSpeed;
    SetAgentSpeed();
}

void ZombieNormalNew::ApplyMoveSpeed(bool randomAnim) {
    constexpr float kFastestWalk = 1.6f, kFastestQuickWalk = 1.9f;  // metres a second; who is faster runs
    moveSuperType = moveSpeed <= kFastestWalk        ? MoveSuperType::Walk
                    : moveSpeed <= kFastestQuickWalk ? MoveSuperType::WalkFast
                                                     : MoveSuperType::Run;
    SetAgentSpeed();
    SetChoice(DAnimParam::MoveSuperType, moveSuperType);
    if (!randomAnim) return;
    moveType = MoveType{Random::Range(0, 3)};
    idleType = IdleType{Random::Range(0, 3)};
    SetChoice(DAnimParam::MoveType, moveType);
    SetChoice(DAnimParam::IdleType, idleType);
}

void ZombieNormalNew::SetMoveSpeed(float newSpeed) {
    ZombieBase::SetMoveSpeed(newSpeed);
    SetFloat(DAnimParam::AnimMoveMultiplier, 1);
    SetAgentSpeed();
}

// MoveSpeedChange starts a short clip, after which the behaviour OnMoveSpeedChange calculates the speed anew.
void ZombieNormalNew::BuffMoveSpeed(float multiplier) {
    ZombieBase::BuffMoveSpeed(multiplier);
    SetBool(DAnimParam::MoveSpeedChange, true);
}

void ZombieNormalNew::StopBuffMoveSpeed() {
    ZombieBase::StopBuffMoveSpeed();
    SetBool(DAnimParam::MoveSpeedChange, true);
}

// ---- Where the enemy goes and looks. A way point (`WayPointPath`) is a place from which he has to jump. It
// comes before all other goals.

Vec3 ZombieNormalNew::GetDestination() { return WayPointPath ? GetTargetPosition() : DesPosition; }

void ZombieNormalNew::UpdateDestination() {
    if (!NewAgent->IsOnMesh()) return;
    // While the enemy walks, his agent turns him. So `desRot` stays close to where he already looks, or
    // UpdateRotation would turn him a second time.
    constexpr float kTolerated = 10;  // degrees
    constexpr float kTurning = 0.1f;  // the part of the turn for each second
    const Vec3 heading = NewAgent->Velocity().Flat();
    if (bodyState == BodyState::Full && Angle(Object().Forward(), heading) > kTolerated)
        desRot = Lerp(Turn(), Rotation::Look(heading), Time::Delta() * kTurning);
    const Vec3 destination = GetDestination();
    if (NewAgent->Destination() != destination) NewAgent->SetDestination(destination);
}

void ZombieNormalNew::SetWayPoint(const ObjectRef& waypoint) {
    WayPointPath = waypoint ? waypoint->Get<Orvale::WayPointPath>() : nullptr;
}

void ZombieNormalNew::JumpDone() {
    WayPointPath = nullptr;
    if (bodyState == BodyState::Full) SetApplyRootMotion(zombieConfig->applyRootMotion);
    curDistanceToTarget = kFarAway;
    EnableShadow(true);
}

// Turns the enemy smoothly to `desRot`, which the other functions set.
void ZombieNormalNew::UpdateRotation() {
    constexpr float kTurnTime = 0.2f;  // seconds
    if (IsLiving() && !hasFallen && Turn() != desRot)
        SetTurn(SmoothDamp(Turn(), desRot, velocityDesRot, kTurnTime, Time::Delta()));
}

// Turns to the target, or to the obstacle that the enemy strikes. `counter` is the part of the turn to make,
// from 0 to 1. With `skipY` he looks neither up nor down. A crawler always looks at the player. The first
// argument is ignored, because `curObs` already tells whether there is an obstacle.
void ZombieNormalNew::UpdateLookAtTarget(bool, float counter, bool skipY) {
    Vec3 heading;
    if (bodyState == BodyState::Full) {
        heading = (curObs ? curObs->Position() : GetTargetPosition()) - Position();
        if (skipY) heading.y = 0;
    } else {
        heading = (ZombieDestinationLimit::Instance()->Position() - Position()).Flat();
    }
    desRot = Lerp(desRot, Rotation::Look(heading), engine::Clamp01(counter));
}

// For an enemy who has lost a leg. When he falls (`raycast`), he is laid flat on the slope of the ground.
// After that he turns to where he crawls, ten times a second.
void ZombieNormalNew::UpdateLostLegRotation(bool raycast) {
    NewAgent->SetTurnsObject(false);
    if (raycast) {
        constexpr float kLength = 3;  // metres
        const auto ground =
            engine::Physics::Raycast(Position() + Vec3::Up(), -Vec3::Up(), kLength, DDefine::MoveLayerMask);
        if (ground) desRot = Rotation::Look(Cross(Object().Right(), ground->normal), ground->normal);
        return;
    }
    if (!NewAgent->IsOnMesh() || NewAgent->IsStopped() || NewAgent->Velocity().Length() <= 0.1f) return;
    interval -= Time::Delta();
    if (interval >= 0) return;
    interval = 0.1f;
    desRot = Rotation::Look(NewAgent->Velocity());
}

// ---- A free place for an enemy who appears where others stand already. A second agent (`CheckAgent`) is put
// there. The agents of the others push it aside, and the body follows it.

void ZombieNormalNew::DetectPositionAvailable() {
    if (!detectPositionAvailable || WayPointPath) return;
    NewAgent->SetEnabled(false);
    detectPositionAvailable = false;
    CheckAgent->SetPriority(NewAgent->Priority());
    CheckAgent->Object().SetParent(Object().Parent());
    CheckAgent->SetEnabled(true);
    CheckAgent->SetDestination(GetDestination());
    checkNavMeshFrameCount = Time::Frame();
}

void ZombieNormalNew::UpdatePositionAvailable() {
    constexpr int kFramesToBePushed = 3;
    if (Time::Frame() < checkNavMeshFrameCount + kFramesToBePushed || !CheckAgent->IsEnabled()) return;
    constexpr float kFollowTime = 0.1f, kArrived = 0.01f;  // seconds, and metres
    SetPosition(SmoothDamp(Position(), CheckAgent->Position(), velocityDesPos, kFollowTime, engine::kInfinity,
                           Time::Delta()));
    if (Distance(Position(), CheckAgent->Position()) < kArrived) ResetCheckPositionAvailable();
}

// Ends the search for a free place, if there is one, and takes the second agent back.
void ZombieNormalNew::ResetCheckPositionAvailable() {
    const bool wasIdle = std::exchange(detectPositionAvailable, true);
    if (wasIdle) return;
    CheckAgent->SetEnabled(false);
    engine::SceneObject& probe = CheckAgent->Object();
    probe.SetParent(&Object());
    probe.SetLocalPosition({});
    probe.SetLocalTurn({});
}

// ---- The target

ZombieBase::ObjectRef ZombieNormalNew::GetTarget() {
    return WayPointPath ? &WayPointPath->Object() : ZombieBase::GetTarget();
}

float ZombieNormalNew::GetAttackRange() {
    constexpr float kAtWayPoint = 0.2f;  // metres from the place where he has to jump
    if (WayPointPath) return kAtWayPoint;
    // Crawlers attack from a metre farther away, because the player can't look down steeply enough to shoot
    // an enemy right at his feet.
    const float moreForCrawler = bodyState == BodyState::LostLeg ? 1 : 0;
    return ZombieBase::GetAttackRange() + moreForCrawler +
           (zombieEquipmentNew ? zombieEquipmentNew->GetAttackRangeBonus() : 0);
}

// With `raycast`, the enemy must also see his target. With several points to look from (`rays`), three metres
// are near enough in any case.
bool ZombieNormalNew::IsTargetReached(bool raycast) {
    const bool isNear = ZombieBase::IsTargetReached(raycast);
    if (!raycast) return isNear;
    const auto seesTarget = [this](const auto& from) {
        return !IsBlocked(from->Position(), GetTargetPosition(), DDefine::WallLayerMask);
    };
    if (rays.empty()) return isNear && seesTarget(headCollider);
    constexpr float kAlwaysReached = 3;  // metres
    return (isNear && std::ranges::all_of(rays, seesTarget)) || curDistanceToTarget <= kAlwaysReached;
}

// Tells the animator that the enemy can attack, or that he has reached the place of a jump. For a jump over a
// wall, one of two clips is for short distances, and the third clip for long ones.
void ZombieNormalNew::UpdateIsTargetReached() {
    if (!IsLiving() || InBlockStep()) return;
    if (!WayPointPath) return SetIsTargetReached(curObs || IsTargetReached(/*raycast=*/true));
    if (!IsTargetReached(/*raycast=*/false)) return;
    if (WayPointPath->myType == WayPointPath::MyType::Jump) SetBool(DAnimParam::Jump, true);
    if (WayPointPath->myType != WayPointPath::MyType::WallJump) return;
    constexpr float kShortJump = 2;  // metres
    const bool isShort = Distance(Position(), WayPointPath->GetMid1Position()) <= kShortJump;
    wallJumpType = isShort ? WallJumpType{Random::Range(0, 2)} : WallJumpType::Type3;
    SetInteger(DAnimParam::WallJumpType, engine::Index(wallJumpType));
    SetBool(DAnimParam::WallJump, true);
}

// Gear decides what the enemy does at his target: aim, drink, hold a drill, or call through a loudspeaker.
void ZombieNormalNew::SetIsTargetReached(bool value) {
    if (CheckAgent->IsEnabled()) return;  // the enemy is still stepping aside from others
    SetBool(DAnimParam::IsTargetReached, value);
    SetBool(DAnimParam::IsAttacking, value);
    const auto& gear = zombieEquipmentNew;
    if (!gear) return;
    SetBool(DAnimParam::IsAiming, value && gear->IsNeedAiming());
    SetBool(DAnimParam::IsDrink, value && gear->IsNeedDrink());
    SetBool(DAnimParam::IsAttackLoop, value && gear->IsAttackLoop());
    SetBool(DAnimParam::IsCall, value && gear->IsNeedCall());
}

// Moves an enemy who stands too close to the player. Gear that strikes from afar keeps its place.
void ZombieNormalNew::OnNearTargetOffset(Vec3 offset) {
    using enum EquipmentState;
    if (!IsOneOf(equipmentState, {R_Taser, Taser_Shield, R_MP5})) ZombieBase::OnNearTargetOffset(offset);
}

}  // namespace Orvale
