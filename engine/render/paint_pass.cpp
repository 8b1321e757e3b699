#include "engine/render/paint_pass.h"

#include <cstddef>

#include "engine/render/gl.h"
#include "engine/render/paint_list.h"
#include "engine/render/render_texture.h"
#include "engine/render/still_pass.h"

namespace engine {

using Corner = Painter::List::Corner;

PaintPass::PaintPass()
    : program("Paint"),
      geometry(sizeof(Corner), {{Geometry::Kind::Float, 3, offsetof(Corner, place)},
                                {Geometry::Kind::Float, 2, offsetof(Corner, u)},
                                {Geometry::Kind::UnsignedByte, 4, offsetof(Corner, colour)}}) {
    gl::GenTextures(1, &texture);
    gl::BindTexture(GL_TEXTURE_2D, texture);
    for (const unsigned filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        gl::TexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
}

PaintPass::~PaintPass() { gl::DeleteTextures(1, &texture); }

void PaintPass::CopyAtlas(PaintAtlas& atlas) {
    gl::BindTexture(GL_TEXTURE_2D, texture);
    const bool hasGrown = textureHeight != atlas.Height();
    textureHeight = atlas.Height();
    if (hasGrown)
        gl::TexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, PaintAtlas::kWidth, textureHeight, 0, GL_RGBA,
                       GL_UNSIGNED_BYTE, nullptr);
    gl::PixelStorei(GL_UNPACK_ROW_LENGTH, PaintAtlas::kWidth);
    for (const PaintAtlas::Area& area : atlas.TakeChanged())
        gl::TexSubImage2D(GL_TEXTURE_2D, 0, area.x, area.y, area.width, area.height, GL_RGBA,
                          GL_UNSIGNED_BYTE,
                          atlas.Pixels() + static_cast<std::ptrdiff_t>(area.y) * PaintAtlas::kWidth + area.x);
    gl::PixelStorei(GL_UNPACK_ROW_LENGTH, 0);
}

// Two triangles for each quad. They are the same for all frames, so new ones are made only for more quads.
void PaintPass::MakeTriangles(std::size_t quads) {
    if (quads <= quadsReady) return;
    quadsReady = std::max(quads, 2 * quadsReady);
    std::vector<std::uint32_t> order;
    for (std::uint32_t first = 0; first < 4 * quadsReady; first += 4)
        for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) order.push_back(first + corner);
    geometry.SetTriangles(order);
}

void PaintPass::Draw(Painter& painter, Vec2 screen) {
    gl::Disable(GL_DEPTH_TEST);
    gl::Disable(GL_CULL_FACE);
    gl::Enable(GL_BLEND);
    gl::BlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    gl::Viewport(0, 0, ToInt(screen.x), ToInt(screen.y));
    gl::Enable(GL_SCISSOR_TEST);
    // Things that are turned out of the screen's plane can reach this many pixels before and behind it.
    constexpr float kDepth = 1000;
    // The UI is drawn like a flat world, in which a metre is a pixel.
    DrawInWorld(painter, Matrix::Orthographic(0, screen.x, 0, screen.y, -kDepth, kDepth));
    gl::Disable(GL_SCISSOR_TEST);
    gl::Disable(GL_BLEND);
}

void PaintPass::DrawInWorld(Painter& painter, const Matrix& toScreen, const Veil& veil) {
    Painter::List& list = painter.Drawn();
    // The first copy takes long, so it is made even before there is anything to show.
    CopyAtlas(list.atlas);
    if (list.batches.empty()) return;
    geometry.SetCorners(std::span<const Corner>(list.corners));
    MakeTriangles(list.corners.size() / 4);
    program.Use();
    program.Set("toScreen", toScreen);
    SetVeil(program, veil);
    for (const Painter::List::Batch& batch : list.batches) {
        if (!list.isInWorld) {
            const int left = RoundToInt(batch.clip.x), low = RoundToInt(batch.clip.y);
            gl::Scissor(left, low, RoundToInt(batch.clip.Right()) - left, RoundToInt(batch.clip.Top()) - low);
        }
        const Vec2 atlasSize{static_cast<float>(PaintAtlas::kWidth), static_cast<float>(textureHeight)};
        const Vec2 size = batch.texture ? batch.texture->Size() : atlasSize;
        gl::BindTexture(GL_TEXTURE_2D, batch.texture ? batch.texture->Texture() : texture);
        // Factors and offsets that turn texels into parts of the texture. The first row of the atlas is at
        // the top. In a texture that a camera has drawn it is at the bottom, so v is turned round.
        const Vec4 atlasParts{1 / size.x, 1 / size.y, 0, 0}, cameraParts{1 / size.x, -1 / size.y, 0, 1};
        program.Set("texels", batch.texture ? cameraParts : atlasParts);
        constexpr std::size_t kIndicesPerQuad = 6;  // of two triangles
        geometry.DrawTriangles(static_cast<std::size_t>(batch.firstQuad) * kIndicesPerQuad,
                               static_cast<std::size_t>(batch.endQuad - batch.firstQuad) * kIndicesPerQuad);
    }
}

}  // namespace engine
