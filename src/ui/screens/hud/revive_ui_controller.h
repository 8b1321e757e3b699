#pragma once

#include "ui/gui_controller.h"

namespace Orvale {

class ReviveUI;

// Creates, shows and hides the revive screen (ReviveUI). So far only the squad raid uses it, to count down
// until the player lives again.
class ReviveUIController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    void Hide(Params params) override;

    engine::Ref<ReviveUI> reviveUI;
};

}  // namespace Orvale
