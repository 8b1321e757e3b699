#pragma once

#include "ui/gui_controller.h"

namespace Orvale {

class ControlResult;

// Creates the result screen (ControlResult) and opens it.
class UIResultControl : public GuiController {
    DESCRIBED(GuiController)
public:
    void Preload() override;
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;  // needs no parameters
    engine::Ref<ControlResult> GetControlResult() const { return controlResult; }

    engine::Ref<ControlResult> controlResult;  // empty until Init
};

}  // namespace Orvale
