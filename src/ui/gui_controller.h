#pragma once

#include <span>
#include <string>

#include "engine/core/event.h"
#include "engine/scene/component.h"

namespace Orvale {

// The base of the older screens: a component in the scene that makes its screen from a template when it is
// first needed.
class GuiController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Params = std::span<const engine::Value>;

    virtual void Preload() {}
    // Makes the screen. What derives from this sets guiObject and then calls the one here.
    virtual engine::Ref<engine::SceneObject> Init();
    virtual void Show(Params params);
    virtual void Hide(Params params);
    virtual void Reset(Params) {}
    void DestroyThisUI();

    std::string PrefabPath = "Prefab/UI/";
    std::string PrefabName;
    engine::Ref<engine::SceneObject> guiObject;
    engine::Event<bool> OnShowUI;

    // When its screen is destroyed: as a load of the map begins or ends, or as any load begins.
    bool autoDeactiveOnLoadMap = true, autoDeactiveOnLoadMapEnd = false, autoDestroyOnLoad = false;

private:
    void LoadingSceneStart();
    void LoadingSceneEnd();
};

}  // namespace Orvale
