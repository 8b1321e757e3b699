#pragma once

#include "engine/render/gl.h"
#include "engine/render/picture.h"

namespace engine {

// A picture into which cameras can draw, and which the UI or a material can show. Without a window no camera
// draws, so the picture keeps the pixels with which it was made. Pixels are premultiplied RGBA, in rows from
// the top. The edges of what cameras draw are not smoothed, so make the texture larger than it is shown.
class RenderTexture final : public Picture {
public:
    static Ref<RenderTexture> Make(int width, int height) { return new RenderTexture(width, height, {}); }
    static Ref<RenderTexture> Make(int width, int height, std::vector<std::uint32_t> pixels) {
        return new RenderTexture(width, height, std::move(pixels));
    }
    // The pixels of any picture at this size. For a RenderTexture these are the pixels with which it was
    // made, not what a camera has drawn.
    static std::vector<std::uint32_t> PixelsOf(const Picture& picture, int width, int height);

    Vec2 Size() const override { return {static_cast<float>(width), static_cast<float>(height)}; }

    bool IsDrawn() const;  // whether a camera has drawn into the texture, and the result isn't lost
    // Has to be called after the computer has slept. Some graphics drivers then lose what cameras have drawn,
    // so all textures count as not drawn.
    static void LoseAll();

    // ---- For the renderer: the names of OpenGL objects, which are created on first use. That needs a
    // graphics context.
    unsigned Texture() const;
    unsigned Framebuffer() const;  // for drawing into the texture, which then counts as drawn

private:
    RenderTexture(int width, int height, std::vector<std::uint32_t> pixels);
    ~RenderTexture() override;

    int width, height;
    std::vector<std::uint32_t> made;  // the pixels with which the texture was made; empty for a clear one
    mutable int context = 0;       // the graphics context that the texture and its buffers belong to; 0: none
    mutable int lossesBefore = 0;  // how often textures had been lost when this one was last drawn into
    // `depth` is not used, because all render textures share a depth buffer.
    mutable unsigned texture = 0, framebuffer = 0, depth = 0;
};

}  // namespace engine
