#pragma once

#include "ui/gui_controller.h"

namespace Orvale {

// Brings up the older panel of the player's settings. There is no such panel yet, and no button for it.
class GuiPlayerSettingController : public GuiController {
    DESCRIBED(GuiController)
};

}  // namespace Orvale
