#pragma once

#include "battle/props/obstacle_base.h"

namespace Orvale {

struct LoadingEvent;

// A door that enemies kick open (DownEffect::Open) or off its hinges (DownEffect::Down). Its object is at the
// hinge, so that the door turns about it.
class ObstacleDoor : public ObstacleBase {
    DESCRIBED(ObstacleBase)
public:
    DESCRIBED_NESTED_ENUM(DownEffect, int, Open = 1, Down = 2)

    void GetAttackEffect() override;  // shakes the door after a hit
    void Down() override;
    void ResetState();  // closes a broken door again, because a scene can serve for several battles

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnBattleLoaded(const LoadingEvent&) { ResetState(); }

    DownEffect downEffect = DownEffect::Open;
    engine::Ref<engine::SceneObject> ForcePoint;  // where the kick hits the door, and in which direction
    float Force = 5000, TimeOpen = 0.3f;          // `TimeOpen` is in seconds
    engine::Vec3 ShakeDir, OpenRot;               // degrees: how far a hit shakes the door; the open door
    engine::Ref<ObstacleDoor> otherDoor;          // the second wing, which breaks together with this one
    engine::Ref<engine::Component> _obstacle;     // keeps enemies from walking through the open door
    // The place and the rotation of the closed door.
    engine::Vec3 closedAt;
    engine::Rotation closedTurn;
    bool beAttacked = false;  // whether the door has been broken since the scene started
};

}  // namespace Orvale
