#include "zombies/kinds/humvee/parts/humvee_door_component.h"

#include "engine/core/random.h"
#include "engine/core/tween.h"
#include "engine/physics/rigid_body.h"

namespace Orvale {

DESCRIBE(HumveeDoorComponent)

void HumveeDoorComponent::SetPhaseBehit() {
    HumveeComponent::SetPhaseBehit();
    const auto strength = static_cast<float>(engine::Random::Range(5, 10));
    engine::Tween::TurnLocal(Object(), engine::Rotation::Euler({12, 12, 20}), 0.25f).OnEnd([this, strength] {
        StopTakingHits();
        ComeLoose();
        rgBody->ApplyForce(Object().Forward() * strength);
    });
}

}  // namespace Orvale
