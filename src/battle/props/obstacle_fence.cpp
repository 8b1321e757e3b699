#include "battle/props/obstacle_fence.h"

#include "engine/physics/collider.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(ObstacleFence, ForcePoint)

void ObstacleFence::GetAttackEffect() {
    shakeeffect.Complete();
    constexpr float kShakeDegrees = 3;
    ShakeAngles(Object().LocalAngles(), Object().LocalAngles() + Vec3{0, 0, kShakeDegrees});
}

void ObstacleFence::Down() {
    ObstacleBase::Down();
    Get<engine::Collider>()->SetEnabled(false);
    KnockLoose(Object(), /*mass=*/10, *ForcePoint, /*force=*/1000);
}

}  // namespace Orvale
