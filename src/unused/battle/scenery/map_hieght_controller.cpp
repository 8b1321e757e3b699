/*
 * Forwards trigger events to the height controller of the zombie that caused them; colliders
 * without one are ignored.
 */
#include "unused/battle/scenery/map_hieght_controller.h"

#include "engine/physics/collider.h"
#include "zombies/body/zombie_hieght_controller.h"

namespace Orvale {

DESCRIBE(MapHieghtController, heightPlus)

void MapHieghtController::OnTriggerEnter(engine::Collider& other) {
    if (const auto zombie = other.Get<ZombieHieghtController>()) zombie->ObjEnter(heightPlus);
}

void MapHieghtController::OnTriggerStay(engine::Collider& other) {
    // The height is read from the field again for each stay event, not remembered from the entry.
    if (const auto zombie = other.Get<ZombieHieghtController>()) zombie->ObjStay(heightPlus);
}

void MapHieghtController::OnTriggerExit(engine::Collider& other) {
    if (const auto zombie = other.Get<ZombieHieghtController>()) zombie->ObjExit();
}

}  // namespace Orvale
