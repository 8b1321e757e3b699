#include "unused/zombies/kinds/humvee/humvee_add_force.h"

#include "engine/input/input.h"
#include "zombies/kinds/humvee/parts/humvee_capo_component.h"

namespace Orvale {

DESCRIBE(HumveeAddForce, doneAddForce, rgBody)

void HumveeAddForce::OnFrame() {
    if (!engine::Input::KeyPressed("Space")) return;
    doneAddForce = true;
    rgBody->SetKinematic(false);
    rgBody->SetGravity(true);
    HumveeCapoComponent::SpringOpen(*rgBody);
}

}  // namespace Orvale
