#include "zombies/kinds/humvee/parts/humvee_antena_component.h"

#include "engine/physics/rigid_body.h"
#include "game/d_system.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(HumveeAntenaComponent)

void HumveeAntenaComponent::SetPhaseBehit() {
    HumveeComponent::SetPhaseBehit();
    ComeLoose();
    rgBody->ApplyForceAt(Position(), (Position() - DSystem::instance()->player->Position()) * 100,
                         engine::ForceMode::Acceleration);
}

}  // namespace Orvale
