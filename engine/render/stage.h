#pragma once

#include "engine/render/camera.h"
#include "engine/render/environment.h"
#include "engine/render/render_texture.h"

namespace engine {

// A small scene of its own: what lies below this object is seen by its camera alone, in an air of its own,
// and that camera sees nothing else. It draws into a picture, which an image can show.
class Stage final : public Component {
    DESCRIBED(Component)
public:
    const Ref<RenderTexture>& Texture();
    Vec2 Size() const { return size; }  // of the picture, in pixels
    void SetSize(Vec2 pixels);
    const Ref<Camera>& Eye() const { return camera; }

private:
    void OnEnable() override;

    Ref<Camera> camera;
    Air air;
    bool hasSky = false;  // else the picture is clear where nothing is
    Vec2 size{1280, 720};
    Ref<RenderTexture> texture;
};

}  // namespace engine
