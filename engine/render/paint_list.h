#pragma once

#include <cstdint>
#include <vector>

#include "engine/render/paint_atlas.h"
#include "engine/render/painter.h"

namespace engine {

class RenderTexture;

// What a painter has collected in this frame, as quads that PaintPass draws.
struct Painter::List {
    struct Corner {
        Vec3 place;            // in pixels of the screen with y up, or in metres of the world
        float u, v;            // texels of the texture; v counts down from its first row
        std::uint32_t colour;  // premultiplied RGBA
    };
    // Quads that follow each other and have the same texture and clip area. One draw call shows them all.
    struct Batch {
        const RenderTexture* texture;  // null for the atlas
        Rect clip;
        int firstQuad, endQuad;  // `endQuad` is the first quad after the batch
    };

    PaintAtlas atlas;
    std::vector<Corner> corners;  // each quad has four
    std::vector<Batch> batches;

    // ---- What holds for the next quads. Painter::Keep saves these values, except for `isInWorld`.
    Matrix place;  // the current place: leads from the caller's units to the screen or the world
    Rect clip;
    float alpha = 1;
    // How many pixels a metre of the world has. In the UI the value is 1, unless Painter::Zoom changes it.
    float pixelsPerUnit = 1;
    bool isInWorld = false, isGrey = false;
};

}  // namespace engine
