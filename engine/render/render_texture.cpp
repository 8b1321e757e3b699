#include "engine/render/render_texture.h"

#include <algorithm>
#include <utility>

#include "engine/core/error.h"
#include "engine/core/per_run.h"
#include "engine/render/gl.h"

namespace engine {

namespace {

// All render textures share a depth buffer, which is as large as the largest of them. That is possible
// because they are drawn one after the other, and the depth is cleared before each.
struct SharedDepth {
    int context = 0, width = 0, height = 0;
    unsigned buffer = 0;
};
PerRun<SharedDepth> sharedDepth;
PerRun<int> losses;  // the number of calls of LoseAll

// The shared depth buffer, which is enlarged if this size needs it.
unsigned DepthFor(int width, int height) {
    SharedDepth& depth = *sharedDepth;
    const bool isNewContext = depth.context != gl::Context();
    depth.context = gl::Context();
    if (isNewContext) {
        depth.width = 0;
        depth.height = 0;
        gl::GenRenderbuffers(1, &depth.buffer);
    }
    if (width > depth.width || height > depth.height) {
        depth.width = std::max(width, depth.width);
        depth.height = std::max(height, depth.height);
        gl::BindRenderbuffer(GL_RENDERBUFFER, depth.buffer);
        gl::RenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, depth.width, depth.height);
    }
    return depth.buffer;
}

}  // namespace

RenderTexture::RenderTexture(int width, int height, std::vector<std::uint32_t> pixels)
    : width(std::clamp(width, 1, 8192)), height(std::clamp(height, 1, 8192)), made(std::move(pixels)) {
    if (!made.empty()) made.resize(static_cast<std::size_t>(this->width) * this->height);
}

RenderTexture::~RenderTexture() {
    if (!context || context != gl::Context()) return;  // OpenGL objects end with their context
    gl::DeleteFramebuffers(1, &framebuffer);
    gl::DeleteTextures(1, &texture);
}

std::vector<std::uint32_t> RenderTexture::PixelsOf(const Picture& picture, int width, int height) {
    const auto* texture = dynamic_cast<const RenderTexture*>(&picture);
    if (!texture) return picture.Draw(width, height);
    if (texture->made.empty()) return std::vector<std::uint32_t>(static_cast<std::size_t>(width) * height);
    std::vector<std::uint32_t> pixels;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            pixels.push_back(texture->made[static_cast<std::size_t>(
                y * texture->height / height * texture->width + x * texture->width / width)]);
    return pixels;
}

bool RenderTexture::IsDrawn() const {
    return framebuffer && context == gl::Context() && lossesBefore == losses;
}

void RenderTexture::LoseAll() { ++*losses; }

unsigned RenderTexture::Texture() const {
    if (context == gl::Context()) return texture;
    context = gl::Context();
    framebuffer = 0;
    gl::GenTextures(1, &texture);
    gl::BindTexture(GL_TEXTURE_2D, texture);
    gl::TexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    // The rows are copied one by one, because OpenGL counts them from the bottom.
    for (int y = 0; y < height && !made.empty(); ++y)
        gl::TexSubImage2D(GL_TEXTURE_2D, 0, 0, height - 1 - y, width, 1, GL_RGBA, GL_UNSIGNED_BYTE,
                          &made[static_cast<std::size_t>(y) * width]);
    for (const unsigned filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        gl::TexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    for (const unsigned wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        gl::TexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
    return texture;
}

unsigned RenderTexture::Framebuffer() const {
    const unsigned shown = Texture();
    lossesBefore = losses;  // from now on, the texture counts as drawn
    if (framebuffer) return framebuffer;
    const unsigned depthBuffer = DepthFor(width, height);
    gl::GenFramebuffers(1, &framebuffer);
    gl::BindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    gl::FramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, shown, 0);
    gl::FramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depthBuffer);
    if (gl::CheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        throw Error("The graphics driver can't draw into a texture");
    return framebuffer;
}

}  // namespace engine
