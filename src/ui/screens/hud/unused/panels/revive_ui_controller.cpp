#include "ui/screens/hud/unused/panels/revive_ui_controller.h"

namespace Orvale {

DESCRIBE(ReviveUIController)

}  // namespace Orvale
