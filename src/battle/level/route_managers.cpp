#include "battle/level/route_managers.h"

namespace Orvale {

DESCRIBE(CrawlRouteManager)
DESCRIBE(FlyRouteManager)
DESCRIBE(TrollRouteManager)
DESCRIBE(PlayerMoveRouteManager)

}  // namespace Orvale
