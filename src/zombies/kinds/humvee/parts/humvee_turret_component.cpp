#include "zombies/kinds/humvee/parts/humvee_turret_component.h"

#include "engine/animation/clip_player.h"
#include "terms/d_layer.h"

namespace Orvale {

DESCRIBE(HumveeTurretComponent)

// The clip of the broken turret starts at the first call, long before the turret's own phase begins.
void HumveeTurretComponent::SetPhaseDestroy(double hpThreshold) {
    HumveeComponent::SetPhaseDestroy(hpThreshold);
    animator->SetEnabled(true);
    Object().SetLayer(engine::Index(DLayer::Ground));
}

void HumveeTurretComponent::SetPhaseExplosion(engine::Vec3 exploPos) {
    HumveeComponent::SetPhaseExplosion(exploPos);
    constexpr float kForce = 400, kLift = 2;  // see FlyFrom
    animator->SetEnabled(false);
    FlyFrom(exploPos, kForce, kLift);
}

}  // namespace Orvale
