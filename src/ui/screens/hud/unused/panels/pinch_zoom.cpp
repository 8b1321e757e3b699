#include "ui/screens/hud/unused/panels/pinch_zoom.h"

namespace Orvale {

DESCRIBE(PinchZoom)

}  // namespace Orvale
