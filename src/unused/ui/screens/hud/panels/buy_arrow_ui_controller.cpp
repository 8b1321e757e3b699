/*
 * Describes a panel controller that adds nothing to its base.
 */
#include "unused/ui/screens/hud/panels/buy_arrow_ui_controller.h"

namespace Orvale {

DESCRIBE(BuyArrowUIController)

}  // namespace Orvale
