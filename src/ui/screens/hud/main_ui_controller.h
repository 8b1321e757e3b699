#pragma once

#include "ui/gui_controller.h"

namespace Orvale {

class MainUIEvent;

// Brings the battle's HUD up. The HUD hides itself, so that its banner can still be seen.
class MainUIController : public GuiController {
    DESCRIBED(GuiController)
public:
    static engine::Ref<MainUIController> Instance();  // the one that was made last

    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    void Hide(Params params) override;

    engine::Ref<MainUIEvent> mainUIEvent;  // absent until it is shown

private:
    void OnCreate() override;
};

}  // namespace Orvale
