#pragma once

#include "ui/host/unused/panel_controller.h"

namespace Orvale {

class ReviveUIController : public PanelController {
    DESCRIBED(PanelController)
};

}  // namespace Orvale
