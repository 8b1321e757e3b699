#pragma once

#include "engine/render/gl.h"
#include "engine/render/picture.h"

namespace engine {

// A picture that cameras draw into and that the UI or a material can show. Without a window it stays as it
// was made. Pixels are premultiplied RGBA, in rows from the top. Its edges are not smoothed: make it larger
// than it is shown.
class RenderTexture final : public Picture {
public:
    static Ref<RenderTexture> Make(int width, int height) { return new RenderTexture(width, height, {}); }
    static Ref<RenderTexture> Make(int width, int height, std::vector<std::uint32_t> pixels) {
        return new RenderTexture(width, height, std::move(pixels));
    }
    // Of any picture at that size; of one of these, as it was made.
    static std::vector<std::uint32_t> PixelsOf(const Picture& picture, int width, int height);

    Vec2 Size() const override { return {static_cast<float>(width), static_cast<float>(height)}; }

    bool IsDrawn() const;  // a camera has been at it, and it has not been lost since
    // What cameras have drawn is gone, as some drivers keep it only in memory that a sleep erases.
    static void LoseAll();

    // For the renderer: made on first use, which needs a graphics context.
    unsigned Texture() const;
    unsigned Framebuffer() const;

private:
    RenderTexture(int width, int height, std::vector<std::uint32_t> pixels);
    ~RenderTexture() override;

    int width, height;
    std::vector<std::uint32_t> made;  // empty: all clear
    mutable int context = 0;          // in which the rest was made
    mutable int lossesBefore = 0;     // when it was last drawn into
    mutable unsigned texture = 0, framebuffer = 0, depth = 0;
};

}  // namespace engine
