/*
 * Places objects at a clamped share of one offset, in local space.
 */
#include "unused/battle/scenery/move_objects.h"

namespace Orvale {

DESCRIBE(MoveObjects, objectsToMove, offset, offsetTime, MoveObjectsWithOffset)

void MoveObjects::MoveObjectsWithOffset() {
    // An offsetTime of 0.5 puts them halfway, and 1.5 counts as 1.
    for (const auto& object : objectsToMove)
        if (object) object->SetLocalPosition(offset * engine::Clamp01(offsetTime));
}

}  // namespace Orvale
