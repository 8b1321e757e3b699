#include "zombies/kinds/humvee/parts/humvee_shot_off_component.h"

namespace Orvale {

DESCRIBE(HumveeShotOffComponent)

void HumveeShotOffComponent::SetPhaseExplosion(engine::Vec3 exploPos) {
    constexpr float kForce = 300, kLift = 1;  // see FlyFrom
    HumveeComponent::SetPhaseExplosion(exploPos);
    FlyFrom(exploPos, kForce, kLift);
}

}  // namespace Orvale
