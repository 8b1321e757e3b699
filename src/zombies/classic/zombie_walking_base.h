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

// The base class of walkers and bosses among the classic (older) enemies, see ZombieClassic. Their body has
// no navigation agent. An invisible object, the explorer, has the agent, walks on the ground and pulls the
// body after it. So pushes, jumps and falls can take the body anywhere. When they end, the explorer is put
// back to the body.
class ZombieWalkingBase : public ZombieClassic {
    DESCRIBED(ZombieClassic)
public:
    // Seconds for which an enemy stands still at least after he has stopped.
    static constexpr float MOVE_DELAY_PERIOD = 0.5f;
    // Seconds for which the explorer must stand still before the enemy stops, too.
    static constexpr float STOP_DELAY_PERIOD = 0.5f;

    bool IsWalkingKind() const override { return true; }
    void FindBoxCollider();  // sets `boxCollider`

    // ================================================================ Walking (zombie_walking_base.cpp)
    // The agent of the explorer gets these values, except STOPPING_DISTANCE. Lengths are in metres.
    virtual float BASE_OFFSET() const { return 0; }            // the height of the explorer above the ground
    virtual float STOPPING_DISTANCE() const { return 0.01f; }  // how near the explorer counts as standing
    virtual float ANGULARSPEED() const { return 120; }         // degrees a second
    virtual float AGENT_HEIGHT() const = 0;
    virtual float AGENT_RADIUS() const = 0;
    virtual int AGENT_PRIORITY() const = 0;              // agents make way for others with a lower number
    virtual int GetNavMeshAgentId() const { return 0; }  // the type of the agent; 0 for the usual one
    engine::Ref<engine::NavigationAgent> GetNavMeshAgent() const override { return navAgent; }

    virtual void InitNavigation();  // makes an explorer, which stands until ResumeNavigation
    virtual bool SetNavigationMaxSpeed(float maxSpeed);  // false if nothing has changed
    void SetMoveSpeed(float newSpeed) override;
    virtual void PauseNavigation();   // stops an explorer that is moving on the navigation mesh
    virtual void ResumeNavigation();  // lets the explorer walk on, towards a new destination
    void StopNavigation();            // stops the explorer in any case
    void StopZombie(float duration);  // ignores the duration: the enemy stands until ResumeNavigation
    engine::Routine<> AutoResetNavigation(float duration);  // calls ResumeNavigation after `duration` seconds
    // Whether the explorer has stood still for STOP_DELAY_PERIOD, so that the body can stop, too. A walking
    // enemy asks this in each step, with the seconds since the last one.
    virtual bool IsStopable(float deltaTime);
    bool IsOnNavMesh() const;  // whether walkable ground is within a metre of the explorer
    bool IsMovable() const;    // whether the explorer's agent is enabled

    // ---- The body and the explorer. With `forceUpdate` the body jumps to the explorer, else it walks after
    // it. UpdateNavigation also turns the body.
    virtual void UpdateNavigation(bool forceUpdate, float deltaTime);
    virtual void UpdateNavigationPosition(bool forceUpdate, float deltaTime);
    // The place and the rotation that the body takes over from the explorer.
    virtual Vec3 GetFollowingPos() const { return explorer->Position(); }
    virtual engine::Rotation GetFollowingRot() const { return explorer->Turn(); }
    void CheckResetNavPos();  // brings the explorer back if it is over half a metre from the body
    void ForceUpdateNewAgentPos(Vec3 targetPos);  // puts the explorer there or on ground nearby
    void ForceFollowPosition(Vec3 toFollowPos);  // pulls the explorer there at once, and the body in a second
    void OnNearTargetOffset(Vec3 offset) override;  // body and explorer step back by `offset` from the player
    using ZombieBase::UpdateMoveToPosition;
    void UpdateMoveToPosition() override;  // called in each frame in which a skill pulls the enemy

    // ---- Where the enemy goes and looks. If a function that turns him returns a bool, true means that he
    // faces the right way already.
    void ChooseDestination() override;
    void ChangeDestination() override { ChooseDestination(); }
    void Teleport(Vec3 pos) override;
    Vec3 ShuffledTarget() const;  // a random place near the one that the mission's script names
    void SetWayPoint(const ObjectRef& t) override { curWayPoint = t; }
    const ObjectRef& GetCurWayPoint() const { return curWayPoint; }
    bool IsWayPointReached() const;
    // Turns the enemy into the direction of the way point `dir`.
    bool CheckAndRotateToWayPoint(const engine::SceneObject& dir, float deltaTime);
    // Turns the enemy towards `direction` if it is more than `checkAngle` degrees away from his own.
    bool CheckAngle(float checkAngle, Vec3 direction, float deltaTime);
    virtual void RotateTowardsVictim(float deltaTime);
    virtual bool RotateTowardsPlayer(float deltaTime);
    void LookAtTarget() override;  // in spite of its name, turns the enemy's back to the target
    Vec3 GetExtimatePositionByTime(float time) override;  // where the enemy will be in `time` seconds

    void AttackObstacle(ObstacleBase& obs) override;
    void ObstacleDown() override;  // the obstacle that the enemy attacked is destroyed

    ObjectRef explorer;     // null before InitNavigation and after the enemy's end
    ObjectRef curWayPoint;  // where the enemy goes first, for example to a fence; null once he has passed it
    engine::Ref<engine::NavigationAgent> navAgent;  // of the explorer
    engine::Ref<engine::BoxCollider> boxCollider;
    bool isNavMoving = false;  // whether the explorer walks: true between ResumeNavigation and the next stop
    bool justjumped = false;   // the enemy has jumped at a way point, and no longer waits for others

    // ================================================================ Reactions
    // (zombie_walking_base_reactions.cpp)
    virtual void JumpDown(engine::SceneObject& wp);  // does what the way point `wp` says, also a climb
    void ApplyNewJump(const ZombieWayPoint& jumpFromPoint);  // begins a jump down
    void UpdateJumpState();                                  // moves the body along it, in each frame
    void OnEndJump();                                        // the enemy has landed
    void JumpNowEndTransform();  // ends a jump down: puts the body and the explorer on the landing place
    void JumpEndTransform();     // ends any jump: puts them where the clip has taken the feet
    bool IsJumping() override { return startJump; }  // only for jumps down, not for climbs

    // PushBack lets the enemy slide `force` metres, but only to places from which he can walk on. PushBackV2
    // gives the body a physical push, by default backwards. With `isOnPlane` the push is horizontal.
    // PushBackV3 is the same as V2.
    void PushBack(Vec3 dir, float force) override;
    void PushBackV2(float force) override;
    void PushBackV2(Vec3 dir, float force, bool isOnPlane) override;
    void PushBackV3(Vec3 dir, float force, bool isOnPlane) override { PushBackV2(dir, force, isOnPlane); }
    void StopPushBack() override;
    void ResetAfterPushing() override;           // nothing calls this at present
    bool IfPushDirTooCloseWall(Vec3 dir) const;  // a wall is too near for a push in this direction
    // The box is a trigger while the enemy walks. While he flies it is solid, so that walls stop him.
    void TriggerBoxCollider(bool isOn);
    void ThrowUp(float force) override;  // always equally high: `force` is ignored
    void StopThrowUp() override;

    bool SetFear(float fearTime);              // lets the enemy flee for so many seconds; false if he can't
    std::optional<Vec3> GetPointFear() const;  // a random place that is farther away from the player
    void CheckFearMove();                      // ends the fear when its time is over

    void LieDown() override;  // as a ragdoll, until StandUp
    void StandUp() override;

    void DropPart(const PlayerRef& player, ZombiePart part, Vec3 dir) override;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength) override;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override;
    void Despawn(bool force) override;

    bool isFear = false;
    bool fearWhenIdle = false;              // nothing sets this to true
    bool isPreparingForStandingUp = false;  // from LieDown until the enemy stands again
    Vec3 fallDownPos;  // where the explorer was when the enemy fell; zero while he doesn't lie

protected:
    static constexpr float kNoStopDelay = std::numeric_limits<float>::lowest();  // a value of `stopDelay`
    static constexpr Vec3 kBoxCentre{0, 1.05f, 0};  // the middle of an upright body, from its feet

    void OnCreate() override;
    virtual float FacingTolerance() const { return 15; }  // degrees
    // The mission's script can send an enemy to somebody else than the player: the victim.
    bool HasVictim() const { return curBehavior == ZombieBehavior::Attack && curVictim; }
    // Turns the enemy to his victim or, unless an obstacle stops him, to the player.
    void FaceWhatItStrikes(float deltaTime);
    void PutExplorerOnBody();
    // Some kinds call UpdateNavigation only in the steps of physics. They call this in each frame, so that
    // their bodies move smoothly.
    void FollowBetweenSteps();
    void PutBoxOverFeet();     // for clips that move the body away from its object; also moves the shadow
    void MoveBelowRootBone();  // puts the object where the ragdoll lies
    void GiveBackExplorer();   // to the pool

    // Counts how long the explorer has stood still. kNoStopDelay: the explorer moves. Above 0: the seconds
    // that are missing until the enemy may stop. 0 or a little less: he may stop.
    float stopDelay = kNoStopDelay;
    // The seconds of the three parts of a jump's clip: bending the knees, leaping off and falling.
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

    Vec3 stopMarker;         // where the body was when `stopDelay` began to count
    Vec3 cacheDes;           // where the enemy was going when his fear began
    float countFear = 0;     // in spite of its name, the game's time at which the fear ends
    float followsUntil = 0;  // the time at which FollowBetweenSteps stops

    bool prepareJump = false;  // the first part of a jump down, in which the enemy still bends his knees
    bool startJump = false;    // from the beginning of a jump down until the landing
    CatmullRomCurve jumpCurve;
    Vec3 jumpDes;               // where the jump ends
    float currentJumpTime = 0;  // seconds since the beginning of `prepareJump`, then since the leap
    float wholeJumpTime = 0;    // seconds in the air: the sum of the two durations below
    float jumpActionAnimDuration = 0, fallingAnimDuration = 0;  // of leaping off and of falling
};

}  // namespace Orvale
