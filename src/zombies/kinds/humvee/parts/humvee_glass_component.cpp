#include "zombies/kinds/humvee/parts/humvee_glass_component.h"

#include "engine/physics/rigid_body.h"

namespace Orvale {

DESCRIBE(HumveeGlassComponent)

void HumveeGlassComponent::SetPhaseBehit() {
    HumveeComponent::SetPhaseBehit();
    ComeLoose();
    rgBody->ApplyForce(Object().Forward() * -20, engine::ForceMode::Acceleration);
}

}  // namespace Orvale
