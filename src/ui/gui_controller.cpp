#include "ui/gui_controller.h"

#include "game/game_hub.h"
#include "loading/loading_manager.h"
#include "ui/host/older_gui_manager.h"

namespace Orvale {

DESCRIBE(GuiController, PrefabPath, PrefabName, guiObject, autoDeactiveOnLoadMap, autoDeactiveOnLoadMapEnd,
         autoDestroyOnLoad)

engine::Ref<engine::SceneObject> GuiController::Init() {
    LoadingManager::LoadingSceneStart().Add(this, &GuiController::LoadingSceneStart);
    LoadingManager::LoadingSceneEnd().Add(this, &GuiController::LoadingSceneEnd);
    return guiObject;
}

void GuiController::LoadingSceneStart() {
    const bool loadsMap = GameHub::instance()->curSceneID == SceneID::Map;  // the scene that is being loaded
    if (autoDestroyOnLoad || (autoDeactiveOnLoadMap && loadsMap)) DestroyThisUI();
}

void GuiController::LoadingSceneEnd() {
    if (autoDeactiveOnLoadMapEnd && GameHub::instance()->curSceneID == SceneID::Map) DestroyThisUI();
}

void GuiController::DestroyThisUI() {
    if (guiObject) Hide({});
    GuiManager::instance()->RemoveGuiObject(*this);
    if (const auto screen = std::exchange(guiObject, nullptr)) screen->DestroyNow();
    LoadingManager::LoadingSceneStart().Remove(this, &GuiController::LoadingSceneStart);
    LoadingManager::LoadingSceneEnd().Remove(this, &GuiController::LoadingSceneEnd);
}

void GuiController::Show(Params) { OnShowUI.Raise(true); }
void GuiController::Hide(Params) { OnShowUI.Raise(false); }

}  // namespace Orvale
