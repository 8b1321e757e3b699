#include "battle/parts/child_collision.h"

namespace Orvale {

DESCRIBE(ChildCollision)

void ChildCollision::OnContactEnter(const engine::Contact& contact) {
    if (onCollision) onCollision(contact);
}

void ChildCollision::OnTriggerEnter(engine::Collider& other) {
    if (onTrigger) onTrigger(other);
}

}  // namespace Orvale
