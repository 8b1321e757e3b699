#include "zombies/kinds/humvee/parts/humvee_turret_component.h"

#include "engine/animation/clip_player.h"
#include "terms/d_layer.h"

namespace Orvale {

DESCRIBE(HumveeTurretComponent)

void HumveeTurretComponent::SetPhaseDestroy(double hpThreshold) {
    HumveeComponent::SetPhaseDestroy(hpThreshold);
    animator->SetEnabled(true);
    Object().SetLayer(engine::Index(DLayer::Ground));
}

void HumveeTurretComponent::SetPhaseExplosion(engine::Vec3 exploPos) {
    HumveeComponent::SetPhaseExplosion(exploPos);
    animator->SetEnabled(false);
    FlyFrom(exploPos, 400, 2);
}

}  // namespace Orvale
