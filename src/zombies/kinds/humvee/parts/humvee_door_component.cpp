#include "zombies/kinds/humvee/parts/humvee_door_component.h"

#include "engine/core/random.h"
#include "engine/core/tween.h"
#include "engine/physics/rigid_body.h"

namespace Orvale {

DESCRIBE(HumveeDoorComponent)

// The door first hangs askew for a moment, and then falls off.
void HumveeDoorComponent::SetPhaseBehit() {
    constexpr engine::Vec3 kAskew{12, 12, 20};  // degrees
    constexpr float kSeconds = 0.25f;
    HumveeComponent::SetPhaseBehit();
    const auto strengthOfPush = static_cast<float>(engine::Random::Range(5, 10));
    engine::Tween::TurnLocal(Object(), engine::Rotation::Euler(kAskew), kSeconds)
        .OnEnd([this, strengthOfPush] {
            StopTakingHits();
            ComeLoose();
            rgBody->ApplyForce(Object().Forward() * strengthOfPush);
        });
}

}  // namespace Orvale
