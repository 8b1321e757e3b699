#pragma once

#include <functional>

#include "engine/render/render_texture.h"
#include "engine/scene/component.h"

namespace Orvale {

// Keeps a frame of the camera on its object as a picture.
class RenderToTexture : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::Ref<RenderToTexture> Instance;  // the one that was made last

    // Takes it at the end of the frame. Of several who ask by then only the last one is told.
    void TakeScreenshot(std::function<void()> onTaken);
    void Release();  // of the picture's memory, until the next one

    engine::Ref<engine::RenderTexture> renderTexture;

private:
    void OnCreate() override;
    void OnFrame() override;

    float ImageScaleRate = 1;  // of the screen's size
    bool Run = false;          // takes every frame
    std::function<void()> action;
    bool takeScreenshot = false;
};

}  // namespace Orvale
