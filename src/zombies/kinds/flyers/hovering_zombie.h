#pragma once

#include <deque>

#include "zombies/kinds/flyers/flying_zombie.h"

namespace engine {
class Spline;
}

namespace Orvale {

// The base class of bat and mad genius. Such an enemy flies in along a route of the map, which has the number
// of his spawn point. Then he hovers in an attack area and attacks from there.
//
// The mission's column `strAction` can send him to other areas. It is a timetable: with "4|2|6|1" he goes to
// area 2 after hovering for 4 seconds, and to area 1 another 6 seconds later. The director (Gameplay) already
// sends him to the first area of the timetable when he flies in, so the first change usually shows nothing.
class HoveringZombie : public FlyingZombie {
    DESCRIBED(ZombieSpecialNew)
public:
    enum class MyMovingState { None, MoveToSpline, MoveOnSpline, MoveToArea, MoveInArea, Dead };

    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::Bat; }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;
    void SetAction(const std::string& strAction) override;
    void ResumeMove() override { IsMoveToPosition = false; }  // no skill pulls the enemy any more

    // ---- Its route. The first two functions tell the place and the direction after flying at `speed` for
    // `time` seconds. `alpha` adds some metres to the way flown.
    Vec3 GetPositionBySpeedAndTime(float speed, float time, float alpha = 0) const;
    Vec3 GetTangentBySpeedAndTime(float speed, float time) const;
    float GetTotalLenght() const;

    MyMovingState MyMovingStateRef = MyMovingState::None;

protected:
    void OnFrame() override;
    virtual void SetMovingState(MyMovingState state);
    virtual bool IsHalted() { return false; }  // true stops it for this frame while it flies in
    virtual void Hover() = 0;                  // called in each frame in the attack area

    Vec3 AreaCentre() const;
    void Drift(float lift);  // flies between random places of the area, `lift` metres above them
    void TurnTowards(Vec3 forward, float smoothTime);  // a larger time (in seconds) turns it more smoothly

    Vec3 nextPosition;     // the random place to which it drifts
    float counterPos = 0;  // seconds: on the route since its start, in the area until the next random place
    // How far the enemy tips forwards (x) and banks (z), in degrees: the goal, and the present value.
    Vec3 desAlphaForward, realAlphaForward;

private:
    struct ChangeAttackAreaStruct {
        float Time;      // seconds after the change before
        int AttackArea;  // the number of the area, from 1
    };
    void FollowTimetable();
    void FlyIn();
    void FlyOnRoute();
    bool FlyTo(Vec3 point, float speed);  // goes one step; true when it is there

    float MaxTimeRandomPosition = 2;  // the longest time to drift to one random place, in seconds

    engine::Ref<engine::Spline> spline;                          // the route; empty if the map has none
    std::deque<ChangeAttackAreaStruct> changeAttackAreaStructs;  // what is left of the timetable
    float Speed = 0, MaxSpeedInAttackArea = 0;                   // metres a second
    float counterChangeAttackArea = 0;                           // seconds since the last change of the area
    Vec3 desForward;                                             // where it shall head on its way in
    Vec3 posVelocity, rotVelocity;  // TurnTowards keeps the speeds of its two smooth turns here
};

}  // namespace Orvale
