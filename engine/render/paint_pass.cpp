#include "engine/render/paint_pass.h"

#include <cstddef>

#include "engine/render/gl.h"
#include "engine/render/paint_list.h"
#include "engine/render/render_texture.h"

namespace engine {

using Corner = Painter::List::Corner;

PaintPass::PaintPass() : program("Paint") {
    gl::GenVertexArrays(1, &layout);
    gl::GenBuffers(1, &corners);
    gl::GenBuffers(1, &indexes);
    gl::BindVertexArray(layout);
    gl::BindBuffer(GL_ARRAY_BUFFER, corners);
    gl::BindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexes);
    gl::VertexAttribPointer(0, 4, GL_FLOAT, GL_FALSE, sizeof(Corner), nullptr);
    gl::VertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Corner),
                            reinterpret_cast<void*>(offsetof(Corner, colour)));
    gl::EnableVertexAttribArray(0);
    gl::EnableVertexAttribArray(1);
    gl::GenTextures(1, &texture);
    gl::BindTexture(GL_TEXTURE_2D, texture);
    for (const unsigned filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        gl::TexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
}

PaintPass::~PaintPass() {
    gl::DeleteVertexArrays(1, &layout);
    gl::DeleteBuffers(1, &corners);
    gl::DeleteBuffers(1, &indexes);
    gl::DeleteTextures(1, &texture);
}

void PaintPass::CopyAtlas(Painter& painter) {
    const PaintAtlas::Pixels pixels = painter.Drawn().atlas.Take();
    gl::BindTexture(GL_TEXTURE_2D, texture);
    if (pixels.height != textureHeight) {
        textureHeight = pixels.height;
        gl::TexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, PaintAtlas::kWidth, pixels.height, 0, GL_RGBA,
                       GL_UNSIGNED_BYTE, pixels.data);
    } else if (pixels.firstRow < pixels.endRow) {
        gl::TexSubImage2D(GL_TEXTURE_2D, 0, 0, pixels.firstRow, PaintAtlas::kWidth,
                          pixels.endRow - pixels.firstRow, GL_RGBA, GL_UNSIGNED_BYTE,
                          pixels.data + static_cast<std::ptrdiff_t>(pixels.firstRow) * PaintAtlas::kWidth);
    }
}

void PaintPass::MakeIndexes(int quads) {
    if (quads <= indexedQuads) return;
    indexedQuads = std::max(quads, 2 * indexedQuads);
    std::vector<unsigned> order;
    for (unsigned first = 0; first < 4u * indexedQuads; first += 4)
        for (const unsigned corner : {0, 1, 2, 0, 2, 3}) order.push_back(first + corner);
    gl::BufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(order.size() * sizeof order[0]),
                   order.data(), GL_STATIC_DRAW);
}

void PaintPass::Draw(Painter& painter, Vec2 screen) {
    Painter::List& list = painter.Drawn();
    if (list.batches.empty()) return;
    CopyAtlas(painter);
    gl::Disable(GL_DEPTH_TEST);
    gl::Disable(GL_CULL_FACE);
    gl::Enable(GL_BLEND);
    gl::BlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    gl::Enable(GL_SCISSOR_TEST);
    gl::Viewport(0, 0, ToInt(screen.x), ToInt(screen.y));

    gl::BindVertexArray(layout);
    gl::BindBuffer(GL_ARRAY_BUFFER, corners);
    gl::BufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.corners.size() * sizeof(Corner)),
                   list.corners.data(), GL_STREAM_DRAW);
    MakeIndexes(static_cast<int>(list.corners.size() / 4));
    program.Use();
    program.Set("screen", screen);
    for (const Painter::List::Batch& batch : list.batches) {
        const int left = ToInt(std::floor(batch.clip.x)), low = ToInt(std::floor(batch.clip.y));
        gl::Scissor(left, low, ToInt(std::ceil(batch.clip.Right())) - left,
                    ToInt(std::ceil(batch.clip.Top())) - low);
        // What cameras draw has its first row at the bottom.
        const Vec2 size =
            batch.texture ? batch.texture->Size()
                          : Vec2{static_cast<float>(PaintAtlas::kWidth), static_cast<float>(textureHeight)};
        gl::BindTexture(GL_TEXTURE_2D, batch.texture ? batch.texture->Texture() : texture);
        program.Set("texels",
                    batch.texture ? Vec4{1 / size.x, -1 / size.y, 0, 1} : Vec4{1 / size.x, 1 / size.y, 0, 0});
        gl::DrawElements(GL_TRIANGLES, (batch.endQuad - batch.firstQuad) * 6, GL_UNSIGNED_INT,
                         reinterpret_cast<void*>(batch.firstQuad * 6 * sizeof(unsigned)));
    }
    gl::Disable(GL_SCISSOR_TEST);
    gl::Disable(GL_BLEND);
}

}  // namespace engine
