#include "ui/host/panel_controller.h"
#include "engine/scene/template.h"

namespace Orvale {

DESCRIBE(PanelController)

engine::Ref<engine::SceneObject> PanelController::Init() {
    guiObject = engine::Template::Named(PrefabPath + PrefabName)->Clone();
    return GuiController::Init();
}

}  // namespace Orvale
