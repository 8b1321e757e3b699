#include "battle/level/level_objects.h"

namespace Orvale {

DESCRIBE(GroundHole, Offset)
DESCRIBE(ObjectFallDown, fallDistance)
DESCRIBE(RavenAppearPath, appearSpline, moveSpline, numEndNodes, val, alpha)
DESCRIBE(RavenSplineManager)

}  // namespace Orvale
