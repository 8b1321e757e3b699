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

// ---- Its agent

void ZombieNormalNew::InitAgent() {
    NewAgent->SetBaseOffset(0);
    NewAgent->SetAcceleration(10);
    NewAgent->SetAngularSpeed(240);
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

// A freeze or a push may come and go within the move state, whose entry alone would release the agent.
void ZombieNormalNew::InterruptWalk() {
    const bool walked = wasWalking || (NewAgent->IsEnabled() && !NewAgent->IsStopped());
    SetAgentIsStopped(true);
    wasWalking = walked;
}

void ZombieNormalNew::ContinueWalk() {
    if (wasWalking && !beingFrozen && !isPushBack && !isThrowUp) SetAgentIsStopped(false);
    NewAgent->ResetPath();
}

void ZombieNormalNew::SetAgentSpeed() {
    constexpr float kExactWithin = 5;  // metres from the target, where the agent alone moves it
    if (WayPointPath)
        SetApplyRootMotion(false);
    else if (bodyState == BodyState::Full)
        SetApplyRootMotion(curDistanceToTarget >= kExactWithin && zombieConfig->applyRootMotion);
    ApplyAgentSpeed();
}

void ZombieNormalNew::ApplyAgentSpeed() {
    if (!animator->MovesObject()) return NewAgent->SetSpeed(moveSpeed);
    NewAgent->SetSpeed(moveSpeed > 0 ? 0.1f : 0);  // only to steer
    if (moveSpeed <= 0) SetAgentIsStopped(true);
}

void ZombieNormalNew::SetAgentPriority(int priority) {
    NewAgent->SetPriority(IsTargetReached(true) ? 1 : priority);
}
void ZombieNormalNew::SetAgentQuality(engine::Avoidance type) { NewAgent->SetAvoidance(type); }

// ---- Its speed

void ZombieNormalNew::CalcularMoveSpeed(bool randomAnim) {
    moveSpeed = originalSpeed - (zombieConfig->applyRootMotion ? 0.1f : 0);
    if (zombieEquipmentNew) moveSpeed += zombieEquipmentNew->GetMoveSpeedBonus();
    moveSpeed *= moveSpeedBuff;
    ApplyMoveSpeed(randomAnim);
    // Whatever holds him leaves his gait, in which he goes on afterwards.
    moveSpeed *= beingRoot ? 0 : animSpeed;
    SetAgentSpeed();
}

void ZombieNormalNew::ApplyMoveSpeed(bool randomAnim) {
    constexpr float SpeedSuperMoveTypeRange[] = {1.6f, 1.9f};
    moveSuperType = moveSpeed <= SpeedSuperMoveTypeRange[0]   ? MoveSuperType::Walk
                    : moveSpeed <= SpeedSuperMoveTypeRange[1] ? MoveSuperType::WalkFast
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

void ZombieNormalNew::BuffMoveSpeed(float multiplier) {
    ZombieBase::BuffMoveSpeed(multiplier);
    SetBool(DAnimParam::MoveSpeedChange, true);
}

void ZombieNormalNew::StopBuffMoveSpeed() {
    ZombieBase::StopBuffMoveSpeed();
    SetBool(DAnimParam::MoveSpeedChange, true);
}

// ---- Where it goes and looks

Vec3 ZombieNormalNew::GetDestination() { return WayPointPath ? GetTargetPosition() : DesPosition; }

void ZombieNormalNew::UpdateDestination() {
    if (!NewAgent->IsOnMesh()) return;
    const Vec3 heading = NewAgent->Velocity().Flat();
    if (bodyState == BodyState::Full && Angle(Object().Forward(), heading) > 10)
        desRot = Lerp(Turn(), Rotation::Look(heading), Time::Delta() * 0.1f);
    if (const Vec3 destination = GetDestination(); NewAgent->Destination() != destination)
        NewAgent->SetDestination(destination);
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

void ZombieNormalNew::UpdateRotation() {
    if (IsLiving() && !hasFallen && Turn() != desRot)
        SetTurn(SmoothDamp(Turn(), desRot, velocityDesRot, 0.2f, Time::Delta()));
}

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

void ZombieNormalNew::UpdateLostLegRotation(bool raycast) {
    NewAgent->SetTurnsObject(false);
    if (raycast) {
        if (const auto ground =
                engine::Physics::Raycast(Position() + Vec3::Up(), -Vec3::Up(), 3, DDefine::MoveLayerMask))
            desRot = Rotation::Look(Cross(Object().Right(), ground->normal), ground->normal);
        return;
    }
    if (!NewAgent->IsOnMesh() || NewAgent->IsStopped() || NewAgent->Velocity().Length() <= 0.1f) return;
    if ((interval -= Time::Delta()) >= 0) return;
    interval = 0.1f;
    desRot = Rotation::Look(NewAgent->Velocity());
}

// ---- A free place to appear at: a second agent is pushed aside by those who stand there, and the body
// follows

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
    if (Time::Frame() < checkNavMeshFrameCount + 3 || !CheckAgent->IsEnabled()) return;
    SetPosition(SmoothDamp(Position(), CheckAgent->Position(), velocityDesPos, 0.1f, engine::kInfinity,
                           Time::Delta()));
    if (Distance(Position(), CheckAgent->Position()) < 0.01f) ResetCheckPositionAvailable();
}

void ZombieNormalNew::ResetCheckPositionAvailable() {
    if (std::exchange(detectPositionAvailable, true)) return;
    CheckAgent->SetEnabled(false);
    engine::SceneObject& probe = CheckAgent->Object();
    probe.SetParent(&Object());
    probe.SetLocalPosition({});
    probe.SetLocalTurn({});
}

// ---- Its target

ZombieBase::ObjectRef ZombieNormalNew::GetTarget() {
    return WayPointPath ? &WayPointPath->Object() : ZombieBase::GetTarget();
}

float ZombieNormalNew::GetAttackRange() {
    if (WayPointPath) return 0.2f;
    // Whoever crawls stops farther off: nearer by, the player could not look down at him.
    return ZombieBase::GetAttackRange() + (bodyState == BodyState::LostLeg ? 1 : 0) +
           (zombieEquipmentNew ? zombieEquipmentNew->GetAttackRangeBonus() : 0);
}

bool ZombieNormalNew::IsTargetReached(bool raycast) {
    const bool isNear = ZombieBase::IsTargetReached(raycast);
    if (!raycast) return isNear;
    const auto seesTarget = [this](const auto& from) {
        return !IsBlocked(from->Position(), GetTargetPosition(), DDefine::WallLayerMask);
    };
    if (rays.empty()) return isNear && seesTarget(headCollider);
    return (isNear && std::ranges::all_of(rays, seesTarget)) || curDistanceToTarget <= 3;
}

void ZombieNormalNew::UpdateIsTargetReached() {
    if (!IsLiving() || InBlockStep()) return;
    if (!WayPointPath) return SetIsTargetReached(curObs || IsTargetReached(true));
    if (!IsTargetReached(false)) return;
    if (WayPointPath->myType == WayPointPath::MyType::Jump) SetBool(DAnimParam::Jump, true);
    if (WayPointPath->myType != WayPointPath::MyType::WallJump) return;
    wallJumpType = Distance(Position(), WayPointPath->GetMid1Position()) <= 2
                       ? WallJumpType{Random::Range(0, 2)}
                       : WallJumpType::Type3;
    SetInteger(DAnimParam::WallJumpType, engine::Index(wallJumpType));
    SetBool(DAnimParam::WallJump, true);
}

void ZombieNormalNew::SetIsTargetReached(bool value) {
    if (CheckAgent->IsEnabled()) return;
    SetBool(DAnimParam::IsTargetReached, value);
    SetBool(DAnimParam::IsAttacking, value);
    const auto& gear = zombieEquipmentNew;
    if (!gear) return;
    SetBool(DAnimParam::IsAiming, value && gear->IsNeedAiming());
    SetBool(DAnimParam::IsDrink, value && gear->IsNeedDrink());
    SetBool(DAnimParam::IsAttackLoop, value && gear->IsAttackLoop());
    SetBool(DAnimParam::IsCall, value && gear->IsNeedCall());
}

void ZombieNormalNew::OnNearTargetOffset(Vec3 offset) {
    using enum EquipmentState;
    if (!IsOneOf(equipmentState, {R_Taser, Taser_Shield, R_MP5})) ZombieBase::OnNearTargetOffset(offset);
}

}  // namespace Orvale
