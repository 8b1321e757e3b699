#pragma once

#include "ui/gui_controller.h"

namespace Orvale {

// An older screen that is just a copy of its template.
class PanelController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
};

}  // namespace Orvale
