#pragma once

#include "engine/render/picture.h"

namespace engine {

// A picture that cameras draw into and that the UI or a material can show. Without a window it stays empty.
// Its edges are not smoothed: make it larger than it is shown.
class RenderTexture final : public Picture {
public:
    static Ref<RenderTexture> Make(int width, int height) { return new RenderTexture(width, height); }

    Vec2 Size() const override { return {static_cast<float>(width), static_cast<float>(height)}; }

    // For the renderer: made on first use, which needs a graphics context.
    unsigned Texture() const;
    unsigned Framebuffer() const;

private:
    RenderTexture(int width, int height);
    ~RenderTexture() override;

    int width, height;
    mutable int context = 0;  // in which the rest was made
    mutable unsigned texture = 0, framebuffer = 0, depth = 0;
};

}  // namespace engine
