#pragma once

#include <string>

#include "ui/gui_controller.h"

namespace Orvale {

// Builds no screen. It shows whoever edits its template how a number of seconds is written.
class CaptureUIController : public GuiController {
    DESCRIBED(GuiController)
public:
    void OnValidate();  // after a change of `val`

    float val = 66.45f;
    std::string test;
};

}  // namespace Orvale
