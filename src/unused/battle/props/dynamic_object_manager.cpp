/*
 * Writes stored states to a list of objects, in list order, so a later entry for the same object
 * has the last word.
 */
#include "unused/battle/props/dynamic_object_manager.h"

#include "engine/physics/collider.h"

namespace Orvale {

DESCRIBE(DynamicObjectBehavior, obj, isActive, isUpdatePosition, Position, isUpdateRotation, Rotation,
         isEnableCollider)
DESCRIBE(DynamicObjectManager, dynamicObjects, UpdateObjectBehavior)

void DynamicObjectBehavior::UpdateBehavior() const {
    if (!obj) return;
    obj->SetActive(isActive);
    // Position and angles are left alone unless their flag is set, while the active flag and an
    // existing box collider are written each time.
    if (isUpdatePosition) obj->SetLocalPosition(Position);
    if (isUpdateRotation) obj->SetLocalAngles(Rotation);
    if (const auto box = obj->Get<engine::BoxCollider>()) box->SetEnabled(isEnableCollider);
}

void DynamicObjectManager::UpdateObjectBehavior() {
    for (const DynamicObjectBehavior& state : dynamicObjects) state.UpdateBehavior();
}

}  // namespace Orvale
