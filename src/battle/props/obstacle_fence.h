#pragma once

#include "battle/props/obstacle_base.h"

namespace Orvale {

// A fence that enemies knock over.
class ObstacleFence : public ObstacleBase {
    DESCRIBED(ObstacleBase)
public:
    void GetAttackEffect() override;
    void Down() override;

private:
    engine::Ref<engine::SceneObject> ForcePoint;
};

}  // namespace Orvale
