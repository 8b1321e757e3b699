#include "zombies/kinds/humvee/parts/humvee_capo_component.h"

#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/physics/rigid_body.h"

namespace Orvale {

DESCRIBE(HumveeCapoComponent)

void HumveeCapoComponent::SpringOpen(engine::RigidBody& bonnet) {
    constexpr float kPush = 800;  // metres per second squared, for a moment
    const engine::Vec3 awayFromEngine = -bonnet.Object().Up();
    bonnet.ApplyForce(awayFromEngine * kPush, engine::ForceMode::Acceleration);
}

// In phase 1 the bonnet springs open and hangs on its hinge. In phase 2 it is torn off.
void HumveeCapoComponent::SetPhaseDestroy(double hpThreshold) {
    HumveeComponent::SetPhaseDestroy(hpThreshold);
    const bool isOpen = rgBody->HasGravity();  // ComeLoose switches gravity on
    if (Current_DestroyPhase == 1 && !isOpen) {
        ComeLoose();
        SpringOpen(*rgBody);
    }
    if (Current_DestroyPhase != 2) return;
    col->SetEnabled(true);
    if (!hinge_Joint) return;
    constexpr float kWeakHinge = 10;           // newtons; the push below breaks the hinge
    constexpr float kForce = 1000, kLift = 5;  // see FlyFrom
    hinge_Joint->SetBreakForce(kWeakHinge);
    FlyFrom(Position(), kForce, kLift);
}

void HumveeCapoComponent::SetPhaseExplosion(engine::Vec3 exploPos) {
    HumveeComponent::SetPhaseExplosion(exploPos);
    col->SetEnabled(true);
    constexpr float kWeakHinge = 100;          // newtons; the explosion breaks the hinge
    constexpr float kForce = 2000, kLift = 3;  // see FlyFrom
    if (hinge_Joint) hinge_Joint->SetBreakForce(kWeakHinge);
    FlyFrom(exploPos, kForce, kLift);
}

}  // namespace Orvale
