#pragma once

#include <span>
#include <string>

#include "engine/core/event.h"
#include "engine/scene/component.h"

namespace Orvale {

// The base of the older screens, which GuiManager opens. The controller is always in the scene. It creates
// its screen from a template when the screen is needed for the first time.
class GuiController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Params = std::span<const engine::Value>;  // the screen decides the values' number and meaning

    virtual void Preload() {}  // can load the template before the screen is needed
    // Creates the screen. A derived class creates `guiObject` itself, and then calls GuiController::Init.
    virtual engine::Ref<engine::SceneObject> Init();
    virtual void Show(Params params);
    virtual void Hide(Params params);
    virtual void Reset(Params) {}  // nothing calls this at present
    void DestroyThisUI();          // destroys the screen; the controller stays, and can create it again

    std::string PrefabPath = "Prefab/UI/";  // the screen's template is PrefabPath + PrefabName
    std::string PrefabName;
    engine::Ref<engine::SceneObject> guiObject;  // the screen; null until Init has created it
    engine::Event<bool> OnShowUI;                // true when the screen is shown, false when it hides

    // At which moments the screen is destroyed. In spite of the word "deactive", the first two flags destroy
    // the screen, too.
    bool autoDeactiveOnLoadMap = true;      // at the beginning of the map's loading screen
    bool autoDeactiveOnLoadMapEnd = false;  // after the map has been loaded
    bool autoDestroyOnLoad = false;         // at the beginning of any loading screen

private:
    void LoadingSceneStart();
    void LoadingSceneEnd();
};

}  // namespace Orvale
