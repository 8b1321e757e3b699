#pragma once

#include <deque>

#include "zombies/kinds/flyers/flying_zombie.h"

namespace engine {
class Spline;
}

namespace Orvale {

// Flies in along the route of its spawn point's number, and hovers in an attack area. Its action text is a
// timetable: "4|2|6|1" is area 2 after four seconds of hovering, and area 1 six seconds later. The director
// sends it to the first of them at once.
class HoveringZombie : public FlyingZombie {
    DESCRIBED(ZombieSpecialNew)
public:
    enum class MyMovingState { None, MoveToSpline, MoveOnSpline, MoveToArea, MoveInArea, Dead };

    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::Bat; }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;
    void SetAction(const std::string& strAction) override;
    void ResumeMove() override { IsMoveToPosition = false; }

    // ---- Its route, flown at `speed` for `time`; `alpha` metres further on
    Vec3 GetPositionBySpeedAndTime(float speed, float time, float alpha = 0) const;
    Vec3 GetTangentBySpeedAndTime(float speed, float time) const;
    float GetTotalLenght() const;

    MyMovingState MyMovingStateRef = MyMovingState::None;

protected:
    void OnFrame() override;
    virtual void SetMovingState(MyMovingState state);
    virtual bool IsHalted() { return false; }  // on its way in
    virtual void Hover() = 0;

    Vec3 AreaCentre() const;
    void Drift(float lift);  // between places by chance, so far above them
    void TurnTowards(Vec3 forward, float smoothTime);

    Vec3 nextPosition;
    float counterPos = 0;                    // seconds along the route, or until it picks the next place
    Vec3 desAlphaForward, realAlphaForward;  // degrees that it banks and tips

private:
    struct ChangeAttackAreaStruct {
        float Time;
        int AttackArea;
    };
    void FollowTimetable();
    void FlyIn();
    void FlyOnRoute();
    bool FlyTo(Vec3 point, float speed);  // true when it is there

    float MaxTimeRandomPosition = 2;

    engine::Ref<engine::Spline> spline;
    std::deque<ChangeAttackAreaStruct> changeAttackAreaStructs;
    float Speed = 0, MaxSpeedInAttackArea = 0, counterChangeAttackArea = 0;
    Vec3 desForward, posVelocity, rotVelocity;
};

}  // namespace Orvale
