#pragma once

#include <string>

#include "engine/render/paint_pass.h"
#include "engine/render/painter.h"
#include "engine/render/window.h"

namespace engine {

// Puts the whole picture together: the world, and the canvases above it.
class FrameDrawer {
public:
    void Draw(Vec2 screen);
    // The picture as it would be shown now.
    void Shoot(Vec2 screen, const std::string& path);

private:
    Painter painter;
    PaintPass pass;
};

}  // namespace engine
