#pragma once

#include "engine/scene/component.h"
#include "engine/scene/template.h"

namespace Orvale {

// Clouds that drift over the world map from left to right. When the player scrolls the map, the clouds move
// against the direction of the camera.
class Enviroment_Cloud : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int MAX_CLOUD = 3;

    // Adds clouds until there are MAX_CLOUD. OnFrame calls this only with DSystem::useMapEffect_Cloud, which
    // is off. So at present the game has no clouds, and only a test calls this.
    void TopUp();

private:
    void OnCreate() override;
    void OnFrame() override;

    engine::Ref<engine::SceneObject> Top, Bottom, Left, Right;  // the borders of the sky
    engine::Ref<engine::SceneObject> Container, ViewCamera;     // Container has all clouds
    engine::TemplateRef CloudTemplate;
    engine::Vec3 CameraPos;  // where the camera was at the start
};

}  // namespace Orvale
