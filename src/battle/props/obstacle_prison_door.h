#pragma once

#include "battle/props/obstacle_base.h"

namespace Orvale {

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

}  // namespace Orvale
