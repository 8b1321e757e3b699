#pragma once

#include "engine/render/camera.h"
#include "engine/render/environment.h"
#include "engine/render/render_texture.h"

namespace engine {

// A small scene apart from the world, such as a figure on a screen of the UI. Its camera sees everything
// below this object and nothing else, and no other camera sees it. The camera draws into a picture, which an
// image can show.
class Stage final : public Component {
    DESCRIBED(Component)
public:
    const Ref<RenderTexture>& Texture();  // the picture that the camera draws into
    Vec2 Size() const { return size; }    // the picture's size in pixels
    void SetSize(Vec2 pixels);
    const Ref<Camera>& Eye() const { return camera; }  // the camera that draws into the picture

private:
    void OnEnable() override;

    Ref<Camera> camera;
    Air air;              // the light, fog and sky on the stage
    bool hasSky = false;  // without a sky, the picture is transparent where nothing stands
    Vec2 size{1280, 720};
    Ref<RenderTexture> texture;
};

}  // namespace engine
