#pragma once

#include "ui/gui_controller.h"

namespace Orvale {

class MainUIEvent;

// Creates, shows and hides the HUD of a battle, which is a MainUIEvent. GuiManager shrinks other screens to
// hide them. The HUD hides its parts itself, because the banner at the end of the battle has to stay visible.
class MainUIController : public GuiController {
    DESCRIBED(GuiController)
public:
    static engine::Ref<MainUIController> Instance();  // the controller that was created last; can be null

    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    void Hide(Params params) override;

    engine::Ref<MainUIEvent> mainUIEvent;  // null until the HUD is first shown

private:
    void OnCreate() override;
};

}  // namespace Orvale
