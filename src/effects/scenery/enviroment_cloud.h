#pragma once

#include "engine/scene/component.h"
#include "engine/scene/template.h"

namespace Orvale {

// Clouds that drift over the map, and move against its camera.
class Enviroment_Cloud : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int MAX_CLOUD = 3;

    void TopUp();  // by itself only while the game's switch for clouds is on

private:
    void OnCreate() override;
    void OnFrame() override;

    engine::Ref<engine::SceneObject> Top, Bottom, Left, Right, Container, ViewCamera;
    engine::TemplateRef CloudTemplate;
    engine::Vec3 CameraPos;
};

}  // namespace Orvale
