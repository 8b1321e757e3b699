#include "battle/props/obstacle_fence.h"

#include "engine/physics/collider.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(ObstacleFence, ForcePoint)

void ObstacleFence::GetAttackEffect() {
    shakeeffect.Complete();
    ShakeAngles(Object().LocalAngles(), Object().LocalAngles() + Vec3{0, 0, 3});
}

void ObstacleFence::Down() {
    ObstacleBase::Down();
    Get<engine::Collider>()->SetEnabled(false);
    KnockLoose(Object(), 10, *ForcePoint, 1000);
}

}  // namespace Orvale
