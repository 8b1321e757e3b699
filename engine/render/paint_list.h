#pragma once

#include <cstdint>
#include <vector>

#include "engine/render/paint_atlas.h"
#include "engine/render/painter.h"

namespace engine {

class RenderTexture;

// What a painter has collected: quads with four corners each, in pixels of the screen, y up.
struct Painter::List {
    struct Corner {
        float x, y;
        float u, v;            // texels from the first row
        std::uint32_t colour;  // premultiplied RGBA
    };
    struct Batch {
        const RenderTexture* texture;  // none: the atlas
        Rect clip;
        int firstQuad, endQuad;
    };

    PaintAtlas atlas;
    std::vector<Corner> corners;
    std::vector<Batch> batches;

    Matrix place;
    Rect clip;
    float alpha = 1;
};

}  // namespace engine
