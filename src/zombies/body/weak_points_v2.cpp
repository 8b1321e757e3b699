#include "zombies/body/weak_points_v2.h"

namespace Orvale {

DESCRIBE(WeakPointsV2)

}  // namespace Orvale
