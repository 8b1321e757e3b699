#include "engine/render/sprite.h"

#include "engine/render/shot.h"

namespace engine {

DESCRIBE(Sprite, picture, colour, size, facesCamera)

void Sprite::Draw(Shot& shot) {
    const engine::Colour shown = colour * Tint();
    const Rotation turn = facesCamera ? shot.view.turn : Turn();
    const Vec3 scale = Object().Scale(), half{size.x * scale.x / 2, size.y * scale.y / 2, 0};
    const Ref<Picture> face = picture || !SharedMaterial() ? picture : SharedMaterial()->Texture("_MainTex");
    if (!face) {
        const auto blend = AddsLight() ? EffectList::Blend::Light : EffectList::Blend::Paint;
        return EffectsOf(shot).Disc(Position(), turn.Right() * half.x, turn.Up() * half.y, shown, blend);
    }
    shot.AddPicture(*face, Position(), turn, half.XY() * 2, shown, AddsLight());
}

}  // namespace engine
