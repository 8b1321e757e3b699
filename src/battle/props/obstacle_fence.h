#pragma once

#include "battle/props/obstacle_base.h"

namespace Orvale {

// A fence that enemies knock over.
class ObstacleFence : public ObstacleBase {
    DESCRIBED(ObstacleBase)
public:
    void GetAttackEffect() override;  // shakes the fence after a hit
    void Down() override;

private:
    engine::Ref<engine::SceneObject> ForcePoint;  // where the push hits the fence, and in which direction
};

}  // namespace Orvale
