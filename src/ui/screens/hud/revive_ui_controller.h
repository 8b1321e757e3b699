#pragma once

#include "ui/gui_controller.h"

namespace Orvale {

class ReviveUI;

// Shows the revive screen. Only the squad's raid has it: there it counts down until the player lives again.
class ReviveUIController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    void Hide(Params params) override;

    engine::Ref<ReviveUI> reviveUI;
};

}  // namespace Orvale
