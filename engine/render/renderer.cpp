#include "engine/render/renderer.h"

#include <cstddef>

#include "engine/render/gl.h"
#include "engine/render/moving_pass.h"
#include "engine/render/paint_pass.h"
#include "engine/render/render_texture.h"
#include "engine/render/sky.h"
#include "engine/render/still_pass.h"

// All cameras draw into one texture of the window's size; the last pass takes it from there. Still things go
// first: on machines that draw with the processor they keep it busy while the rest is put together.
namespace engine {

struct Renderer::Passes {
    StillPass still;
    MovingPass moving;
    PaintPass paint;
    Program effect{"Effect"}, finish{"Finish"};
    Geometry effects{sizeof(EffectList::Corner),
                     {{Geometry::Kind::Float, 3, offsetof(EffectList::Corner, place)},
                      {Geometry::Kind::UnsignedByte, 4, offsetof(EffectList::Corner, colour)}}};
    Ref<RenderTexture> picture;

    void DrawEffects(const EffectList& list, const Matrix& toScreen) {
        if (list.corners.empty()) return;
        effect.Use();
        effect.Set("toScreen", toScreen);
        effects.SetCorners(std::span(list.corners));
        effects.Bind();
        gl::DrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(list.corners.size()));
    }
};

Renderer::Renderer() : passes(std::make_unique<Passes>()) {}
Renderer::~Renderer() = default;

void Renderer::Begin(Vec2 size, const MovingSolids& moving) {
    screen = size;
    if (!passes->picture || !(passes->picture->Size() == size))
        passes->picture = RenderTexture::Make(ToInt(size.x), ToInt(size.y));
    passes->moving.Prepare(moving);
}

void Renderer::Draw(const Shot& shot) {
    const RenderTexture& target = shot.target ? *shot.target : *passes->picture;
    const Rect& area = shot.view.screen;
    gl::BindFramebuffer(GL_FRAMEBUFFER, target.Framebuffer());
    const int x = ToInt(area.x), y = ToInt(area.y), width = ToInt(area.width), height = ToInt(area.height);
    gl::Viewport(x, y, width, height);
    gl::Scissor(x, y, width, height);
    gl::Enable(GL_SCISSOR_TEST);
    gl::DepthMask(GL_TRUE);
    unsigned clear = shot.clear == Shot::Clear::Nothing ? 0 : GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT;
    if (shot.clear == Shot::Clear::Colour) {
        gl::ClearColor(shot.background.r, shot.background.g, shot.background.b, shot.background.a);
        clear |= GL_COLOR_BUFFER_BIT;
    }
    if (clear) gl::Clear(clear);

    gl::Enable(GL_DEPTH_TEST);
    gl::DepthFunc(GL_LESS);
    gl::Enable(GL_CULL_FACE);
    gl::FrontFace(GL_CW);
    gl::Disable(GL_BLEND);
    const Matrix toScreen = shot.view.ToScreen();
    if (shot.still) {
        passes->still.Draw(*shot.still, shot.view, shot.air, shot.flashes);
        gl::Flush();
    }
    if (shot.moving) {
        std::vector<PointLight> lights = shot.flashes;
        lights.insert(lights.end(), shot.lamps.begin(), shot.lamps.end());
        passes->moving.Draw(*shot.moving, shot.view, shot.layers, shot.air, lights);
    }

    gl::Disable(GL_CULL_FACE);
    if (shot.clear == Shot::Clear::Sky) {
        EffectList sky;
        AddSky(sky, shot.air, shot.view);
        passes->DrawEffects(sky, {});
    }
    gl::Flush();
    gl::DepthMask(GL_FALSE);
    gl::Enable(GL_BLEND);
    gl::BlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    if (!shot.target) gl::ColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_FALSE);  // alpha is for the edge filter
    passes->DrawEffects(shot.ground, toScreen);
    if (shot.moving) {
        gl::Enable(GL_CULL_FACE);
        passes->moving.DrawShadows(*shot.moving, shot.view, shot.layers, shot.air);
        gl::Disable(GL_CULL_FACE);
    }
    passes->DrawEffects(shot.effects, toScreen);
    gl::ColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    gl::DepthMask(GL_TRUE);
    gl::Disable(GL_BLEND);
    gl::Disable(GL_DEPTH_TEST);
    gl::Disable(GL_SCISSOR_TEST);
}

void Renderer::Finish(Painter& ui, float vignette) {
    gl::BindFramebuffer(GL_FRAMEBUFFER, 0);
    gl::Viewport(0, 0, ToInt(screen.x), ToInt(screen.y));
    gl::BindTexture(GL_TEXTURE_2D, passes->picture->Texture());
    passes->finish.Use();
    passes->finish.Set("texel", Vec2{1 / screen.x, 1 / screen.y});
    passes->finish.Set("vignette", vignette);
    passes->effects.Bind();
    gl::DrawArrays(GL_TRIANGLES, 0, 3);
    passes->paint.Draw(ui, screen);
}

Pixels Renderer::Read() const {
    Pixels result{ToInt(screen.x), ToInt(screen.y), {}};
    result.data.resize(static_cast<std::size_t>(result.width) * result.height);
    gl::BindFramebuffer(GL_FRAMEBUFFER, 0);
    gl::PixelStorei(GL_PACK_ALIGNMENT, 4);
    // One row at a time, as the window counts them from the bottom.
    for (int y = 0; y < result.height; ++y)
        gl::ReadPixels(0, result.height - 1 - y, result.width, 1, GL_RGBA, GL_UNSIGNED_BYTE,
                       &result.data[static_cast<std::size_t>(y) * result.width]);
    return result;
}

}  // namespace engine
