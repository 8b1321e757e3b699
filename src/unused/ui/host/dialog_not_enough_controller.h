#pragma once

#include "ui/gui_controller.h"

namespace Orvale {

// Shows nothing: who is short of money is sent to the bank.
class DialogNotEnoughController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override { return nullptr; }
    void Show(Params) override {}
    void Hide(Params) override {}
};

}  // namespace Orvale
