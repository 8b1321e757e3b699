/*
 * Registers the view's fields with DESCRIBE and adds no behaviour of its own.
 */
#include "unused/ui/world_map_view.h"

namespace Orvale {

DESCRIBE(WorldMapView, obListPos, root, map, scanner, controlPointMap2D, goUnderconstruction, goTrialNoReload,
         goSniperIcon, goARIcon, dragLimit, scannerValue, scannerClamp)

}  // namespace Orvale
