#include "engine/render/sprite.h"

#include "engine/render/camera_shot.h"

namespace engine {

DESCRIBE(Sprite, picture, colour, size, facesCamera)

namespace {

// A part of a ring, which begins at the top and goes on clockwise. `fill` is 1 for the whole ring.
void DrawRing(EffectList& effects, Vec3 centre, Vec3 right, Vec3 up, float fill, const Colour& colour,
              EffectList::Blend blend) {
    constexpr float kSteps = 32;
    constexpr float kInner = 0.8f;  // the inner radius, in parts of the outer one
    const auto out = [&](float step) {
        const float angle = 2 * kPi * Clamp01(fill) * step / kSteps;
        return up * std::cos(angle) + right * std::sin(angle);
    };
    for (float step = 0; step < kSteps; ++step)
        effects.Quad({centre + out(step) * kInner, centre + out(step), centre + out(step + 1),
                      centre + out(step + 1) * kInner},
                     colour, /*amounts=*/{1, 1, 1, 1}, blend);
}

}  // namespace

void Sprite::Draw(CameraShot& shot) {
    const engine::Colour shown = colour * Tint();
    const Rotation turn = facesCamera ? shot.view.turn : Turn();
    const Vec3 scale = Object().Scale(), half{size.x * scale.x / 2, size.y * scale.y / 2, 0};
    const bool usesMaterial = !picture && SharedMaterial();
    const Ref<Picture> face = usesMaterial ? SharedMaterial()->Texture("_MainTex") : picture;
    if (!face) {
        const auto blend = AddsLight() ? EffectList::Blend::Light : EffectList::Blend::Paint;
        if (SharedMaterial() && SharedMaterial()->Has("_Fill"))
            return DrawRing(EffectsOf(shot), Position(), turn.Right() * half.x, turn.Up() * half.y,
                            SharedMaterial()->Number("_Fill"), shown, blend);
        return EffectsOf(shot).Disc(Position(), turn.Right() * half.x, turn.Up() * half.y, shown, blend);
    }
    shot.AddPicture(*face, Position(), turn, half.XY() * 2, shown, AddsLight());
}

}  // namespace engine
