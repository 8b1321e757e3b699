#include "engine/host/frame_drawer.h"

#include "engine/render/gl.h"
#include "engine/render/png.h"
#include "engine/ui/canvas.h"
#include "engine/ui/palette.h"

namespace engine {

void FrameDrawer::Draw(Vec2 screen) {
    gl::BindFramebuffer(GL_FRAMEBUFFER, 0);
    gl::Viewport(0, 0, ToInt(screen.x), ToInt(screen.y));
    const Colour behind = Palette::Ink;
    gl::ClearColor(behind.r, behind.g, behind.b, 1);
    gl::Clear(GL_COLOR_BUFFER_BIT);
    painter.Begin(screen);
    Canvas::PaintAll(painter);
    pass.Draw(painter, screen);
}

void FrameDrawer::Shoot(Vec2 screen, const std::string& path) {
    Draw(screen);
    Pixels pixels{ToInt(screen.x), ToInt(screen.y)};
    const auto width = static_cast<std::size_t>(pixels.width),
               height = static_cast<std::size_t>(pixels.height);
    pixels.data.resize(width * height);
    for (std::size_t row = 0; row < height; ++row)  // the last one is the first of the picture
        gl::ReadPixels(0, static_cast<int>(height - 1 - row), pixels.width, 1, GL_RGBA, GL_UNSIGNED_BYTE,
                       pixels.data.data() + row * width);
    WritePng(path, pixels);
}

}  // namespace engine
