#pragma once

#include "battle/props/obstacle_base.h"

namespace Orvale {

// A roller shutter. When enemies have broken it, it rolls up, or with `useForce` it is torn out.
class ObstacleScrollDoor : public ObstacleBase {
    DESCRIBED(ObstacleBase)
public:
    void GetAttackEffect() override;  // shakes the shutter after a hit
    void Down() override;

private:
    engine::Vec3 scrollup;  // the place of the open shutter
    float TimeOpen = 1;     // seconds
    bool useForce = false;
    float Force = 2000;
    // For `useForce`: `forDir` gives the place and the direction of the push, `PhysicsCol` is the part that
    // flies off, and `DropEff` has the dust.
    engine::Ref<engine::SceneObject> forDir, DropEff, PhysicsCol;
};

}  // namespace Orvale
