#pragma once

#include "engine/render/geometry.h"
#include "engine/render/painter.h"
#include "engine/render/program.h"
#include "engine/render/veil.h"

namespace engine {

class PaintAtlas;

// Shows what a painter has collected: always the same one, because it keeps a copy of its texture. Needs a
// graphics context.
class PaintPass {
public:
    PaintPass();
    ~PaintPass();
    PaintPass(const PaintPass&) = delete;
    PaintPass& operator=(const PaintPass&) = delete;

    void Draw(Painter& painter, Vec2 screen);  // over everything else
    void DrawInWorld(Painter& painter, const Matrix& toScreen, const Veil& veil = {});

private:
    void CopyAtlas(PaintAtlas& atlas);
    void MakeTriangles(std::size_t quads);

    Program program;
    Geometry geometry;
    unsigned texture = 0;
    int textureHeight = 0;
    std::size_t quadsReady = 0;
};

}  // namespace engine
