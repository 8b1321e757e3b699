#pragma once

#include "battle/props/obstacle_base.h"

namespace Orvale {

// The barred door of a cell. It slides aside when enemies have broken it.
class ObstaclePrisonDoor : public ObstacleBase {
    DESCRIBED(ObstacleBase)
public:
    void GetAttackEffect() override;  // shakes the door after a hit
    void Down() override;

private:
    engine::Vec3 moveDir;     // the way by which a hit shakes the door, in metres
    engine::Vec3 moveTarget;  // the place of the open door
    float TimeOpen = 1;       // seconds
};

}  // namespace Orvale
