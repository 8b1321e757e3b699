#pragma once

#include "engine/render/geometry.h"
#include "engine/render/painter.h"
#include "engine/render/program.h"

namespace engine {

// Puts what a painter has collected on the screen. Needs a graphics context.
class PaintPass {
public:
    PaintPass();
    ~PaintPass();
    PaintPass(const PaintPass&) = delete;
    PaintPass& operator=(const PaintPass&) = delete;

    void Draw(Painter& painter, Vec2 screen);

private:
    void CopyAtlas(Painter& painter);
    void MakeTriangles(std::size_t quads);

    Program program;
    Geometry geometry;
    unsigned texture = 0;
    int textureHeight = 0;
    std::size_t quadsReady = 0;
};

}  // namespace engine
