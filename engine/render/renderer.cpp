#include "engine/render/renderer.h"

#include <cmath>
#include <cstddef>

#include "engine/render/free_middle.h"
#include "engine/render/gl.h"
#include "engine/render/moving_pass.h"
#include "engine/render/paint_pass.h"
#include "engine/render/render_texture.h"
#include "engine/render/sky.h"
#include "engine/render/stays_whole.h"
#include "engine/render/still_pass.h"

// All cameras that show on the screen draw into one texture, which is as large as the window or smaller.
// Finish copies it to the window.
namespace engine {

struct Renderer::Passes {
    // `still` draws the world and `stage` all stages, because a pass keeps the corners of only one of them.
    StillPass still, stage;
    MovingPass moving;
    // `flat` draws the pictures and texts that stand in the world.
    PaintPass flat, ui;
    // `givingEffect` draws effects that leave the middle of the screen free, where the player aims.
    Program effect{"Effect"}, givingEffect{"GivingEffect"}, finish{"Finish"};
    Geometry effects{sizeof(EffectList::Corner),
                     {{Geometry::Kind::Float, 3, offsetof(EffectList::Corner, place)},
                      {Geometry::Kind::UnsignedByte, 4, offsetof(EffectList::Corner, colour)}}};
    Ref<RenderTexture> picture;  // what the cameras for the screen draw into

    // The next draw calls go to the shot's part of its target, with the settings for opaque solids.
    void DrawInto(const CameraShot& shot) {
        const Rect& area = shot.view.screen;
        gl::BindFramebuffer(GL_FRAMEBUFFER,
                            shot.target ? shot.target->Framebuffer() : picture->Framebuffer());
        const int x = ToInt(area.x), y = ToInt(area.y);
        const int width = ToInt(area.width), height = ToInt(area.height);
        // Twice as large as the picture; CameraView::ToViewport explains why.
        gl::Viewport(x - width / 2, y - height / 2, 2 * width, 2 * height);
        gl::Scissor(x, y, width, height);
        gl::Enable(GL_SCISSOR_TEST);
        gl::Enable(GL_DEPTH_TEST);
        gl::DepthFunc(GL_LESS);
        gl::Enable(GL_CULL_FACE);
        gl::FrontFace(GL_CW);
        gl::Disable(GL_BLEND);
    }

    // The effects leave the circle `middle` free, where the player aims. With a depth of 0 there is no
    // circle.
    void DrawEffects(const EffectList& list, const Matrix& toScreen, const Veil& veil,
                     const FreeMiddle::OnScreen& middle = {}) {
        if (list.corners.empty()) return;
        const bool leavesMiddleFree = middle.depth > 0;
        Program& used = leavesMiddleFree ? givingEffect : effect;
        used.Use();
        used.Set("toScreen", toScreen);
        used.Set("middle", Vec4{middle.centre.x, middle.centre.y, middle.reach, middle.depth});
        SetVeil(used, veil);
        effects.SetCorners(std::span(list.corners));
        effects.Bind();
        gl::DrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(list.corners.size()));
    }
};

namespace {

// Fills a picture with the colour that is seen where no camera draws. The framebuffer 0 is the window.
void ClearAll(unsigned framebuffer) {
    constexpr Colour kInk = Colour::Hex(0x14122A);
    gl::BindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    gl::ClearColor(kInk.r, kInk.g, kInk.b, 1);
    gl::Clear(GL_COLOR_BUFFER_BIT);
}

}  // namespace

Renderer::Renderer() : passes(std::make_unique<Passes>()) {}
Renderer::~Renderer() = default;

void Renderer::Begin(Vec2 size, const DisplaySettings& settings) {
    screen = size;
    quality = settings.quality;
    const Vec2 pictureSize{std::floor(size.x * settings.pictureScale),
                           std::floor(size.y * settings.pictureScale)};
    if (!passes->picture || !(passes->picture->Size() == pictureSize))
        passes->picture = RenderTexture::Make(ToInt(pictureSize.x), ToInt(pictureSize.y));
    isEmpty = true;
}

void Renderer::DrawStill(const CameraShot& shot) {
    const bool isForScreen = !shot.target;
    if (isForScreen && isEmpty) {
        isEmpty = false;
        ClearAll(passes->picture->Framebuffer());
    }
    passes->DrawInto(shot);
    gl::DepthMask(GL_TRUE);
    unsigned buffers = shot.clear == CameraClear::Nothing ? 0 : GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT;
    if (shot.clear == CameraClear::Colour) {
        gl::ClearColor(shot.background.r, shot.background.g, shot.background.b, shot.background.a);
        buffers |= GL_COLOR_BUFFER_BIT;
    }
    if (buffers) gl::Clear(buffers);
    // All stages share a pass, so it has to forget the corners of the stage that was drawn before.
    StillPass& pass = shot.stage ? passes->stage : passes->still;
    if (shot.stage) pass.Forget();
    pass.Draw(shot);
    gl::Flush();
}

// Opaque things come first, and then the sky, which fills what is left. Transparent things follow from back
// to front: marks on the ground, shadows, effects, transparent solids, what is drawn over the world
// (`front`), and signs, pictures and texts.
void Renderer::DrawRest(const CameraShot& shot) {
    passes->DrawInto(shot);
    const Matrix toViewport = shot.view.ToViewport();
    passes->moving.Prepare(shot.moving);
    passes->moving.Draw(shot, MovingPass::Which::InFront);
    passes->moving.Draw(shot, MovingPass::Which::Solid);

    gl::Disable(GL_CULL_FACE);
    if (shot.clear == CameraClear::Sky) {
        EffectList sky;
        AddSky(sky, shot);
        passes->DrawEffects(sky, CameraView::kToViewport, /*veil=*/{});  // AddSky applies the veil itself
    }
    gl::Flush();  // the driver begins to draw while the next calls are made
    gl::DepthMask(GL_FALSE);
    gl::Enable(GL_BLEND);
    gl::BlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    // The picture's alpha holds the brightness of the solids, by which Finish.glsl finds the edges to smooth.
    // Effects must not change it.
    if (!shot.target) gl::ColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_FALSE);
    passes->DrawEffects(shot.ground, toViewport, shot.veil);
    gl::Enable(GL_CULL_FACE);
    if (quality > 0) passes->moving.DrawShadows(shot);
    gl::Disable(GL_CULL_FACE);
    const WholeEffects& whole = WholeEffects::Current();
    const FreeMiddle::OnScreen middle = FreeMiddle::Current().In(shot);
    // Effects below a StaysWhole leave only a small circle free, over the head of the enemy.
    const FreeMiddle::OnScreen aimedHead{middle.centre, middle.reach * StaysWhole::kReach, middle.depth};
    passes->DrawEffects(shot.effects, toViewport, shot.veil, middle);
    passes->DrawEffects(whole.inWorld, toViewport, shot.veil, aimedHead);
    gl::Enable(GL_CULL_FACE);
    gl::DepthMask(GL_TRUE);
    // Each transparent thing is drawn twice, and the second time has the same depth as the first.
    gl::DepthFunc(GL_LEQUAL);
    passes->moving.Draw(shot, MovingPass::Which::SeenThrough);
    gl::DepthMask(GL_FALSE);
    gl::Disable(GL_CULL_FACE);
    passes->DrawEffects(shot.front.effects, shot.view.ToFront(), shot.veil, middle);
    passes->DrawEffects(whole.inFront, shot.view.ToFront(), shot.veil, aimedHead);
    passes->DrawEffects(whole.signs, toViewport * WholeEffects::Nearer(shot.view.eye), shot.veil);
    if (shot.flat) passes->flat.DrawInWorld(*shot.flat, toViewport, shot.veil);
    gl::ColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    gl::DepthMask(GL_TRUE);
    gl::Disable(GL_BLEND);
    gl::Disable(GL_DEPTH_TEST);
    gl::Disable(GL_SCISSOR_TEST);
}

void Renderer::Finish(Painter& ui, float vignette, float grey, Vec2 radialBlur) {
    if (isEmpty) {
        ClearAll(/*framebuffer=*/0);
    } else {
        gl::BindFramebuffer(GL_FRAMEBUFFER, 0);
        gl::Viewport(0, 0, ToInt(screen.x), ToInt(screen.y));
        gl::BindTexture(GL_TEXTURE_2D, passes->picture->Texture());
        passes->finish.Use();
        const Vec2 size = passes->picture->Size();
        const bool smoothsEdges = quality > 1;
        passes->finish.Set("softening", smoothsEdges ? Vec2{1 / size.x, 1 / size.y} : Vec2{});
        passes->finish.Set("vignette", vignette);
        passes->finish.Set("grey", grey);
        passes->finish.Set("radialBlur", radialBlur);
        // OpenGL needs some bound geometry, but its content doesn't matter. The shader itself calculates the
        // corners of a triangle that covers the whole picture.
        passes->effects.Bind();
        gl::DrawArrays(GL_TRIANGLES, 0, 3);
    }
    passes->ui.Draw(ui, screen);
}

Pixels Renderer::Read() const {
    Pixels result{ToInt(screen.x), ToInt(screen.y), {}};
    result.data.resize(static_cast<std::size_t>(result.width) * result.height);
    gl::BindFramebuffer(GL_FRAMEBUFFER, 0);
    gl::PixelStorei(GL_PACK_ALIGNMENT, 4);
    // The rows are read one by one, because OpenGL counts them from the bottom.
    for (int y = 0; y < result.height; ++y)
        gl::ReadPixels(0, result.height - 1 - y, result.width, 1, GL_RGBA, GL_UNSIGNED_BYTE,
                       &result.data[static_cast<std::size_t>(y) * result.width]);
    return result;
}

}  // namespace engine
