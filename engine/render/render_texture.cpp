#include "engine/render/render_texture.h"

#include <algorithm>

#include "engine/core/error.h"
#include "engine/render/gl.h"

namespace engine {

RenderTexture::RenderTexture(int width, int height)
    : width(std::clamp(width, 1, 8192)), height(std::clamp(height, 1, 8192)) {}

RenderTexture::~RenderTexture() {
    if (!context || context != gl::Context()) return;
    gl::DeleteFramebuffers(1, &framebuffer);
    gl::DeleteRenderbuffers(1, &depth);
    gl::DeleteTextures(1, &texture);
}

unsigned RenderTexture::Texture() const {
    if (context == gl::Context()) return texture;
    context = gl::Context();
    framebuffer = depth = 0;
    gl::GenTextures(1, &texture);
    gl::BindTexture(GL_TEXTURE_2D, texture);
    const std::vector<std::uint32_t> nothing(static_cast<std::size_t>(width) * height);
    gl::TexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nothing.data());
    for (const unsigned filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        gl::TexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    for (const unsigned wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        gl::TexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
    return texture;
}

unsigned RenderTexture::Framebuffer() const {
    const unsigned shown = Texture();
    if (framebuffer) return framebuffer;
    gl::GenRenderbuffers(1, &depth);
    gl::BindRenderbuffer(GL_RENDERBUFFER, depth);
    gl::RenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
    gl::GenFramebuffers(1, &framebuffer);
    gl::BindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    gl::FramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, shown, 0);
    gl::FramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth);
    if (gl::CheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        throw Error("The graphics driver can't draw into a texture");
    return framebuffer;
}

}  // namespace engine
