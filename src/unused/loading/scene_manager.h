#pragma once

#include "engine/scene/component.h"
#include "terms/scene_id.h"

namespace Orvale {

// Changes of scene for the buttons of a template.
class SceneManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void LoadScene(int buildIndex);  // at once
    void LoadSceneWithLoading(SceneID scene);
    int GetCurrentScene() const;
    void HideSplash() {}
};

}  // namespace Orvale
