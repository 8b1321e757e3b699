/*
 * Declares an empty component, and a controller that adds no behaviour to GuiController.
 */
#pragma once

#include "ui/gui_controller.h"

namespace Orvale {

class DialogDronePartBox : public engine::Component {
    DESCRIBED(engine::Component)
};

// Builds no screen.
class DialogDronePartBoxController : public GuiController {
    DESCRIBED(GuiController)
};

}  // namespace Orvale
