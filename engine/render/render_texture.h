#pragma once

#include "engine/render/picture.h"

namespace engine {

// A picture that cameras draw into and that the UI or a material can show. Without a window it stays empty.
class RenderTexture : public Picture {
public:
    RenderTexture(int width, int height);
    ~RenderTexture() override;
    RenderTexture(const RenderTexture&) = delete;
    RenderTexture& operator=(const RenderTexture&) = delete;

    Vec2 Size() const override { return {static_cast<float>(width), static_cast<float>(height)}; }

    // For the renderer: made on first use, which needs a graphics context.
    unsigned Texture() const;
    unsigned Framebuffer() const;

private:
    void Make() const;

    int width, height;
    mutable unsigned texture = 0, framebuffer = 0, depth = 0;
};

}  // namespace engine
