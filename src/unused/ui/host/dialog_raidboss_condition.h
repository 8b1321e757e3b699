#pragma once

#include "engine/ui/widgets.h"
#include "ui/gui_controller.h"

namespace Orvale {

// What the player lacks for a raid: a connection, or an account.
class DialogRaidbossCondition : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowMe(GuiController::Params);
    void HideMe() { Object().SetActive(false); }
    void BtnLogin();

private:
    engine::Ref<engine::SceneObject> noInternetPanel, noLoginPanel;
};

class DialogRaidbossConditionController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    void Hide(Params params) override;

    engine::Ref<DialogRaidbossCondition> dialog;
};

}  // namespace Orvale
