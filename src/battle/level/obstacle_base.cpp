#include "battle/level/obstacle_base.h"

namespace Orvale {

DESCRIBE(ObstacleBase)

}  // namespace Orvale
