/*
 * Passes each new contact on to the target as a call by name.
 */
#include "unused/battle/props/collision_forward_events.h"

#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"

namespace Orvale {

DESCRIBE(CollisionForwardEvents, Target)

void CollisionForwardEvents::OnContactEnter(const engine::Contact& contact) {
    // Without a target the contact is dropped.
    if (Target) Target->Call("MyOnCollisionEnter", contact.other.Name());
}

}  // namespace Orvale
