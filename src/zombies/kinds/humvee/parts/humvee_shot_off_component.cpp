#include "zombies/kinds/humvee/parts/humvee_shot_off_component.h"

namespace Orvale {

DESCRIBE(HumveeShotOffComponent)

void HumveeShotOffComponent::SetPhaseExplosion(engine::Vec3 exploPos) {
    HumveeComponent::SetPhaseExplosion(exploPos);
    FlyFrom(exploPos, 300, 1);
}

}  // namespace Orvale
