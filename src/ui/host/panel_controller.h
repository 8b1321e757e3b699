#pragma once

#include "ui/gui_controller.h"

namespace Orvale {

// The base of controllers that make their screen by copying a template.
class PanelController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
};

}  // namespace Orvale
