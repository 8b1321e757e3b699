/*
 * Measures how far apart two objects are, in a straight line and along a navigation path.
 */
#include "unused/battle/level/nav_mesh_distance.h"

#include "engine/navigation/navigation.h"

namespace Orvale {

DESCRIBE(NavMeshDistance, source, target, directDistance, groundDistance, Measure)

void NavMeshDistance::Measure() {
    // Source and target must both be set before this call.
    directDistance = Distance(source->Position(), target->Position());
    groundDistance = engine::Navigation::Path(source->Position(), target->Position()).Length();
}

}  // namespace Orvale
