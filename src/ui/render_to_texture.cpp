#include "ui/render_to_texture.h"

#include "engine/input/screen.h"
#include "engine/render/camera.h"
#include "engine/render/display.h"

namespace Orvale {

DESCRIBE(RenderToTexture, ImageScaleRate, Run)

void RenderToTexture::OnCreate() {
    Instance = this;
    Release();
}

// Replaces the picture by a new one, which takes no memory until something is drawn into it.
void RenderToTexture::Release() {
    const engine::Vec2 size = engine::Screen::Size() * ImageScaleRate;
    renderTexture = engine::RenderTexture::Make(engine::ToInt(size.x), engine::ToInt(size.y));
}

void RenderToTexture::OnFrame() {
    if (Run) TakeScreenshot({});
}

void RenderToTexture::TakeScreenshot(std::function<void()> onTaken) {
    action = std::move(onTaken);
    if (std::exchange(takeScreenshot, true)) return;
    engine::Display::Capture(Get<engine::Camera>(), renderTexture, [self = engine::Ref(this)] {
        if (!self) return;
        self->takeScreenshot = false;
        const auto onTaken = std::exchange(self->action, {});
        if (onTaken) onTaken();
    });
}

}  // namespace Orvale
