/*
 * Declares a panel controller that behaves just as PanelController does.
 */
#pragma once

#include "ui/host/panel_controller.h"

namespace Orvale {

class BuyArrowUIController : public PanelController {
    DESCRIBED(PanelController)
};

}  // namespace Orvale
