#pragma once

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
    void MakeIndexes(int quads);

    Program program;
    unsigned layout = 0, corners = 0, indexes = 0, texture = 0;
    int indexedQuads = 0;
    int textureHeight = 0;
};

}  // namespace engine
