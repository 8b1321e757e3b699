#include "ui/screens/hud/main_ui_controller.h"

#include "engine/core/per_run.h"
#include "engine/scene/template.h"
#include "game/helpers/c_debug.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

DESCRIBE(MainUIController)

namespace {
engine::PerRun<engine::Ref<MainUIController>> latestController;
}

engine::Ref<MainUIController> MainUIController::Instance() { return *latestController; }

void MainUIController::OnCreate() { *latestController = this; }

engine::Ref<engine::SceneObject> MainUIController::Init() {
    CDebug::Log("MainUIController");
    guiObject = engine::Template::Named(PrefabPath + PrefabName)->Clone();
    mainUIEvent = guiObject->Get<MainUIEvent>();
    mainUIEvent->Init();
    return GuiController::Init();
}

void MainUIController::Show(Params params) {
    mainUIEvent->Show();
    GuiController::Show(params);
}

void MainUIController::Hide(Params params) {
    GuiController::Hide(params);
    if (mainUIEvent) mainUIEvent->Hide();
}

}  // namespace Orvale
