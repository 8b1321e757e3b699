#include "zombies/kinds/humvee/parts/humvee_capo_component.h"

#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/physics/rigid_body.h"

namespace Orvale {

DESCRIBE(HumveeCapoComponent)

void HumveeCapoComponent::SpringOpen(engine::RigidBody& bonnet) {
    bonnet.ApplyForce(bonnet.Object().Up() * -800, engine::ForceMode::Acceleration);
}

void HumveeCapoComponent::SetPhaseDestroy(double hpThreshold) {
    HumveeComponent::SetPhaseDestroy(hpThreshold);
    if (Current_DestroyPhase == 1 && !rgBody->HasGravity()) {
        ComeLoose();
        SpringOpen(*rgBody);
    }
    if (Current_DestroyPhase != 2) return;
    col->SetEnabled(true);
    if (!hinge_Joint) return;
    hinge_Joint->SetBreakForce(10);
    FlyFrom(Position(), 1000, 5);
}

void HumveeCapoComponent::SetPhaseExplosion(engine::Vec3 exploPos) {
    HumveeComponent::SetPhaseExplosion(exploPos);
    col->SetEnabled(true);
    if (hinge_Joint) hinge_Joint->SetBreakForce(100);
    FlyFrom(exploPos, 2000, 3);
}

}  // namespace Orvale
