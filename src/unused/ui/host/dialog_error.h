/*
 * Declares an error dialog and the controller that makes, fills and hides it. ShowMe sets
 * isDisconnect anew each time, and BtnCancel relies on the latest value. Init must come before
 * Show and Hide, which use `dialog` unchecked.
 */
#pragma once

#include "engine/ui/widgets.h"
#include "ui/gui_controller.h"

namespace Orvale {

// A battle has lost its connection.
class DialogError : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowMe(GuiController::Params params);  // title and text
    void HideMe() { Object().SetActive(false); }
    void BtnCancel();

private:
    static void FreezeBattle();

    engine::Ref<engine::Label> titleLb, connentLb;
    bool isDisconnect = false;
};

class DialogErrorController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    void Hide(Params params) override;

    engine::Ref<DialogError> dialog;
};

}  // namespace Orvale
