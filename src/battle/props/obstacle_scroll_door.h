#pragma once

#include "battle/props/obstacle_base.h"

namespace Orvale {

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
