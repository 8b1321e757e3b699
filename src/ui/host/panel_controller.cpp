#include "engine/scene/template.h"
#include "ui/host/panel_controller.h"

namespace Orvale {

DESCRIBE(PanelController)

engine::Ref<engine::SceneObject> PanelController::Init() {
    guiObject = engine::Template::Named(PrefabPath + PrefabName)->Clone();
    return GuiController::Init();
}

}  // namespace Orvale
