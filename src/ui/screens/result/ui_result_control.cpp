#include "ui/screens/result/ui_result_control.h"

#include "engine/scene/template.h"
#include "game/performance/optimize_controller.h"
#include "ui/screens/result/control_result.h"

namespace Orvale {

DESCRIBE(UIResultControl)

void UIResultControl::Preload() { engine::Template::Named(PrefabPath + PrefabName); }

engine::Ref<engine::SceneObject> UIResultControl::Init() {
    guiObject = engine::Template::Named(PrefabPath + PrefabName)->Clone();
    controlResult = guiObject->Get<ControlResult>();
    controlResult->Init();
    // The result stays visible while the map loads, and closes when the map is there.
    autoDeactiveOnLoadMap = false;
    autoDeactiveOnLoadMapEnd = true;
    return GuiController::Init();
}

void UIResultControl::Show(Params params) {
    // In a battle, the picture may have a lower resolution than the window. The result needs the full one.
    if (const auto& tuner = OptimizeController::Instance()) tuner->OnBattleEnded();
    controlResult->ShowMe();
    GuiController::Show(params);
}

}  // namespace Orvale
