#pragma once

#include <functional>

#include "engine/render/render_texture.h"
#include "engine/scene/component.h"

namespace Orvale {

// Takes a picture of what the camera on its object shows. When a screen closes, such a picture can shrink in
// place of the screen (see View::SetupHide).
class RenderToTexture : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::Ref<RenderToTexture> Instance;  // the component that was created last

    // Takes the picture at the end of the frame, and then calls `onTaken`. If this is called several times in
    // a frame, only the last `onTaken` is called.
    void TakeScreenshot(std::function<void()> onTaken);
    void Release();  // frees the memory of the picture

    engine::Ref<engine::RenderTexture> renderTexture;  // the picture

private:
    void OnCreate() override;
    void OnFrame() override;

    float ImageScaleRate = 1;      // the size of the picture, as a multiple of the screen's size
    bool Run = false;              // whether a picture is taken in every frame
    std::function<void()> action;  // the last `onTaken`
    bool takeScreenshot = false;   // whether a picture will be taken at the end of this frame
};

}  // namespace Orvale
