#pragma once

#include "ui/gui_controller.h"

namespace Orvale {

class ReviveUI;

// Shows the revive screen, which only the squad raid does: there the user comes back by himself.
class ReviveUIController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    void Hide(Params params) override;

    engine::Ref<ReviveUI> reviveUI;
};

}  // namespace Orvale
