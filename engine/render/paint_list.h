#pragma once

#include <cstdint>
#include <vector>

#include "engine/render/paint_atlas.h"
#include "engine/render/painter.h"

namespace engine {

class RenderTexture;

// What a painter has collected: quads with four corners each, in pixels of the screen, y up, or in the world.
struct Painter::List {
    struct Corner {
        Vec3 place;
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
    float pixelsPerUnit = 1;  // of the screen or of the world, before `place`
    bool isInWorld = false, isGrey = false;
};

}  // namespace engine
