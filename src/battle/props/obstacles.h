#pragma once

#include "battle/level/obstacle_base.h"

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

// A fence that is knocked over.
class ObstacleFence : public ObstacleBase {
    DESCRIBED(ObstacleBase)
public:
    void GetAttackEffect() override;
    void Down() override;

private:
    engine::Ref<engine::SceneObject> ForcePoint;
};

// Bars that slide aside.
class ObstaclePrisonDoor : public ObstacleBase {
    DESCRIBED(ObstacleBase)
public:
    void GetAttackEffect() override;
    void Down() override;

private:
    engine::Vec3 moveDir, moveTarget;
    float TimeOpen = 1;
};

// A shutter that rolls up, or is torn out.
class ObstacleScrollDoor : public ObstacleBase {
    DESCRIBED(ObstacleBase)
public:
    void GetAttackEffect() override;
    void Down() override;

private:
    engine::Vec3 scrollup;  // where it rolls to
    float TimeOpen = 1;
    bool useForce = false;
    float Force = 2000;
    engine::Ref<engine::SceneObject> forDir, DropEff, PhysicsCol;
};

}  // namespace Orvale
