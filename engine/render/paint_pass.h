#pragma once

#include "engine/render/geometry.h"
#include "engine/render/painter.h"
#include "engine/render/program.h"
#include "engine/render/veil.h"

namespace engine {

class PaintAtlas;

// Draws what a painter has collected. Each painter needs a pass of its own, because the pass keeps a copy of
// the painter's atlas on the graphics card. Needs a graphics context.
class PaintPass {
public:
    PaintPass();
    ~PaintPass();
    PaintPass(const PaintPass&) = delete;
    PaintPass& operator=(const PaintPass&) = delete;

    void Draw(Painter& painter, Vec2 screen);  // over everything that is on the screen already
    // Draws pictures and texts that stand in the world. `toScreen` leads from the world to the picture. The
    // veil darkens what is far from one place (veil.h).
    void DrawInWorld(Painter& painter, const Matrix& toScreen, const Veil& veil = {});

private:
    void CopyAtlas(PaintAtlas& atlas);      // copies what has changed to the graphics card
    void MakeTriangles(std::size_t quads);  // makes sure that there are triangles for this many quads

    Program program;
    Geometry geometry;
    unsigned texture = 0;  // the copy of the atlas
    int textureHeight = 0;
    std::size_t quadsReady = 0;  // for how many quads `geometry` has triangles
};

}  // namespace engine
