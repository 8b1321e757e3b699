#pragma once

#include <limits>
#include <optional>

#include "core/paths/catmull_rom.h"
#include "zombies/classic/zombie_classic.h"

namespace engine {
class BoxCollider;
class SpawnPool;
}  // namespace engine

namespace Orvale {

class ZombieWayPoint;

// What the classic walkers and bosses share. The body has no agent: an unseen explorer walks the ground, and
// the body is pulled after it. So pushes, jumps and falls can take the body anywhere, and when they end the
// explorer is put back in step.
class ZombieWalkingBase : public ZombieClassic {
    DESCRIBED(ZombieClassic)
public:
    static constexpr float MOVE_DELAY_PERIOD = 0.5f, STOP_DELAY_PERIOD = 0.5f;

    bool IsWalkingKind() const override { return true; }
    void FindBoxCollider();

    // ================================================================ Walking (zombie_walking_base.cpp)
    virtual float BASE_OFFSET() const { return 0; }
    virtual float STOPPING_DISTANCE() const { return 0.01f; }  // between the body and the explorer
    virtual float ANGULARSPEED() const { return 120; }
    virtual float AGENT_HEIGHT() const = 0;
    virtual float AGENT_RADIUS() const = 0;
    virtual int AGENT_PRIORITY() const = 0;
    virtual int GetNavMeshAgentId() const { return 0; }
    engine::Ref<engine::NavigationAgent> GetNavMeshAgent() const override { return navAgent; }

    virtual void InitNavigation();  // it has a destination, but stands until it is resumed
    virtual bool SetNavigationMaxSpeed(float maxSpeed);
    void SetMoveSpeed(float newSpeed) override;
    virtual void PauseNavigation();
    virtual void ResumeNavigation();
    void StopNavigation();
    void StopZombie(float duration);
    engine::Routine<> AutoResetNavigation(float duration);
    virtual bool IsStopable(float deltaTime);  // its explorer has stood still for half a second
    bool IsOnNavMesh() const;
    bool IsMovable() const;

    // ---- The body and the explorer
    virtual void UpdateNavigation(bool forceUpdate, float deltaTime);
    virtual void UpdateNavigationPosition(bool forceUpdate, float deltaTime);
    virtual Vec3 GetFollowingPos() const { return explorer->Position(); }
    virtual engine::Rotation GetFollowingRot() const { return explorer->Turn(); }
    void CheckResetNavPos();
    void ForceUpdateNewAgentPos(Vec3 targetPos);
    void ForceFollowPosition(Vec3 toFollowPos);
    void OnNearTargetOffset(Vec3 offset) override;
    using ZombieBase::UpdateMoveToPosition;
    void UpdateMoveToPosition() override;

    // ---- Where it goes and looks. Those that turn it say whether it faces that way already.
    void ChooseDestination() override;
    void ChangeDestination() override { ChooseDestination(); }
    void Teleport(Vec3 pos) override;
    Vec3 ShuffledTarget() const;  // around the place that its script names
    void SetWayPoint(const ObjectRef& t) override { curWayPoint = t; }
    const ObjectRef& GetCurWayPoint() const { return curWayPoint; }
    bool IsWayPointReached() const;
    bool CheckAndRotateToWayPoint(const engine::SceneObject& dir, float deltaTime);
    bool CheckAngle(float checkAngle, Vec3 direction, float deltaTime);
    virtual void RotateTowardsVictim(float deltaTime);
    virtual bool RotateTowardsPlayer(float deltaTime);
    void LookAtTarget() override;
    Vec3 GetExtimatePositionByTime(float time) override;

    void AttackObstacle(ObstacleBase& obs) override;
    void ObstacleDown() override;

    ObjectRef explorer, curWayPoint;
    engine::Ref<engine::NavigationAgent> navAgent;  // the explorer's
    engine::Ref<engine::BoxCollider> boxCollider;
    bool isNavMoving = false, justjumped = false;

    // ================================================================ Reactions
    // (zombie_walking_base_reactions.cpp)
    virtual void JumpDown(engine::SceneObject& wp);
    void ApplyNewJump(const ZombieWayPoint& jumpFromPoint);
    void UpdateJumpState();
    void OnEndJump();
    void JumpNowEndTransform();
    void JumpEndTransform();  // to where a clip has taken its feet
    bool IsJumping() override { return startJump; }

    void PushBack(Vec3 dir, float force) override;
    void PushBackV2(float force) override;
    void PushBackV2(Vec3 dir, float force, bool isOnPlane) override;
    void PushBackV3(Vec3 dir, float force, bool isOnPlane) override { PushBackV2(dir, force, isOnPlane); }
    void StopPushBack() override;
    void ResetAfterPushing() override;
    bool IfPushDirTooCloseWall(Vec3 dir) const;
    void TriggerBoxCollider(bool isOn);
    void ThrowUp(float force) override;
    void StopThrowUp() override;

    bool SetFear(float fearTime);  // false when it can't flee
    std::optional<Vec3> GetPointFear() const;
    void CheckFearMove();

    void LieDown() override;
    void StandUp() override;

    void DropPart(const PlayerRef& player, ZombiePart part, Vec3 dir) override;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength) override;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override;
    void Despawn(bool force) override;

    bool isFear = false, fearWhenIdle = false;
    bool isPreparingForStandingUp = false;
    Vec3 fallDownPos;  // zero: it does not lie

protected:
    static constexpr float kNoStopDelay = std::numeric_limits<float>::lowest();
    static constexpr Vec3 kBoxCentre{0, 1.05f, 0};

    void OnCreate() override;
    virtual float FacingTolerance() const { return 15; }  // degrees
    bool HasVictim() const { return curBehavior == ZombieBehavior::Attack && curVictim; }
    void FaceWhatItStrikes(float deltaTime);
    void PutExplorerOnBody();
    void FollowBetweenSteps();  // in each frame, for the kinds that else move only in steps of physics
    void PutBoxOverFeet();
    void MoveBelowRootBone();
    void GiveBackExplorer();

    float stopDelay = kNoStopDelay;
    float prepareJumpOriginalDuration = 0.23f, jumpActionAnimOriginalDuration = 0.61f,
          fallingAnimOriginalDuration = 0.06f;

private:
    static engine::SpawnPool& explorerPool();
    bool HasActiveAgent() const;
    void ChooseDestinationIfNone();
    void SetClipSpeed(float speed);
    bool MayBeShoved(Vec3 dir);
    void Shove(Vec3 impulse);
    engine::Routine<> StandUpAction();

    Vec3 stopMarker, cacheDes;
    float countFear = 0, followsUntil = 0;

    bool prepareJump = false, startJump = false;
    CatmullRomCurve jumpCurve;
    Vec3 jumpDes;
    float currentJumpTime = 0, wholeJumpTime = 0, jumpActionAnimDuration = 0, fallingAnimDuration = 0;
};

}  // namespace Orvale
