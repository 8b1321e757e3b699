#include "zombies/kinds/humvee/parts/humvee_antena_component.h"

#include "engine/physics/rigid_body.h"
#include "game/game_hub.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(HumveeAntenaComponent)

void HumveeAntenaComponent::SetPhaseBehit() {
    constexpr float kPush = 100;  // a larger value throws the aerial farther away from the player
    HumveeComponent::SetPhaseBehit();
    ComeLoose();
    const engine::Vec3 fromPlayer = Position() - GameHub::instance()->player->Position();
    rgBody->ApplyForceAt(Position(), fromPlayer * kPush, engine::ForceMode::Acceleration);
}

}  // namespace Orvale
