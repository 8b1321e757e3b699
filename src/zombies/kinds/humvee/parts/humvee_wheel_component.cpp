#include "zombies/kinds/humvee/parts/humvee_wheel_component.h"

#include "engine/physics/collider.h"

namespace Orvale {

DESCRIBE(HumveeWheelComponent)

namespace {

constexpr float kFlatTyre = 0.3f;  // the radius of a flat tyre in metres; the car sinks a little

}  // namespace

void HumveeWheelComponent::SetPhaseBehit() {
    HumveeComponent::SetPhaseBehit();
    wheelCollider->SetRadius(kFlatTyre);
    isDestroyed = true;
    ShowBroken();
}

}  // namespace Orvale
