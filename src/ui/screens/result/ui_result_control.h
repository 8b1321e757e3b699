#pragma once

#include "ui/gui_controller.h"

namespace Orvale {

class ControlResult;

// Brings up the result of a battle.
class UIResultControl : public GuiController {
    DESCRIBED(GuiController)
public:
    void Preload() override;
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    engine::Ref<ControlResult> GetControlResult() const { return controlResult; }

    engine::Ref<ControlResult> controlResult;
};

}  // namespace Orvale
