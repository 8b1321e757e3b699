#pragma once

#include "battle/props/obstacle_base.h"

namespace Orvale {

struct LoadingEvent;

// A door that is kicked open, or off its hinges. Its object is the hinge.
class ObstacleDoor : public ObstacleBase {
    DESCRIBED(ObstacleBase)
public:
    DESCRIBED_NESTED_ENUM(DownEffect, int, Open = 1, Down = 2)

    void GetAttackEffect() override;
    void Down() override;
    void ResetState();

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnBattleLoaded(const LoadingEvent&) { ResetState(); }

    DownEffect downEffect = DownEffect::Open;
    engine::Ref<engine::SceneObject> ForcePoint;
    float Force = 5000, TimeOpen = 0.3f;
    engine::Vec3 ShakeDir, OpenRot;
    engine::Ref<ObstacleDoor> otherDoor;
    engine::Ref<engine::Component> _obstacle;  // closes the ground where the open wing stands
    engine::Vec3 closedAt;
    engine::Rotation closedTurn;
    bool beAttacked = false;
};

}  // namespace Orvale
