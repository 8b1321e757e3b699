#include "zombies/kinds/humvee/parts/humvee_glass_component.h"

#include "engine/physics/rigid_body.h"

namespace Orvale {

DESCRIBE(HumveeGlassComponent)

void HumveeGlassComponent::SetPhaseBehit() {
    constexpr float kPush = 20;  // metres per second squared, for a moment
    HumveeComponent::SetPhaseBehit();
    ComeLoose();
    const engine::Vec3 awayFromCar = -Object().Forward();
    rgBody->ApplyForce(awayFromCar * kPush, engine::ForceMode::Acceleration);
}

}  // namespace Orvale
