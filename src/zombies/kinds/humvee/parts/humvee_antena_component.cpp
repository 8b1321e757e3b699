#include "zombies/kinds/humvee/parts/humvee_antena_component.h"

#include "engine/physics/rigid_body.h"
#include "game/game_hub.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(HumveeAntenaComponent)

void HumveeAntenaComponent::SetPhaseBehit() {
    HumveeComponent::SetPhaseBehit();
    ComeLoose();
    rgBody->ApplyForceAt(Position(), (Position() - GameHub::instance()->player->Position()) * 100,
                         engine::ForceMode::Acceleration);
}

}  // namespace Orvale
