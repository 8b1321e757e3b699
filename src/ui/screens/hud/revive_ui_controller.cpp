#include "ui/screens/hud/revive_ui_controller.h"

#include "engine/scene/template.h"
#include "ui/screens/hud/revive_ui.h"

namespace Orvale {

DESCRIBE(ReviveUIController)

engine::Ref<engine::SceneObject> ReviveUIController::Init() {
    guiObject = engine::Template::Named(PrefabPath + PrefabName)->Clone();
    reviveUI = guiObject->Get<ReviveUI>();
    return GuiController::Init();
}

void ReviveUIController::Show(Params params) {
    reviveUI->Show();
    GuiController::Show(params);
}

void ReviveUIController::Hide(Params params) {
    GuiController::Hide(params);
    reviveUI->Hide();
}

}  // namespace Orvale
