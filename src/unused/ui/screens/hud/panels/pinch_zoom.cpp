/*
 * Describes a marker component without any fields or behaviour.
 */
#include "unused/ui/screens/hud/panels/pinch_zoom.h"

namespace Orvale {

DESCRIBE(PinchZoom)

}  // namespace Orvale
