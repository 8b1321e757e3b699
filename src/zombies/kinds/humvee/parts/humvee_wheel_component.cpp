#include "zombies/kinds/humvee/parts/humvee_wheel_component.h"

#include "engine/physics/collider.h"

namespace Orvale {

DESCRIBE(HumveeWheelComponent)

namespace {

constexpr float kFlatTyre = 0.3f;  // metres, from its middle

}  // namespace

void HumveeWheelComponent::SetPhaseBehit() {
    HumveeComponent::SetPhaseBehit();
    wheelCollider->SetRadius(kFlatTyre);
    isDestroyed = true;
    ShowBroken();
}

}  // namespace Orvale
