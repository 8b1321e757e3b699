#include "engine/render/sprite.h"

#include "engine/render/painter.h"
#include "engine/render/shot.h"

namespace engine {

DESCRIBE(Sprite, picture, colour, size, facesCamera)

void Sprite::Draw(Shot& shot) {
    const engine::Colour shown = colour * Tint();
    const Rotation turn = facesCamera ? shot.view.turn : Turn();
    const Vec3 scale = Object().Scale(), half{size.x * scale.x / 2, size.y * scale.y / 2, 0};
    if (!picture) {
        const auto blend = AddsLight() ? EffectList::Blend::Light : EffectList::Blend::Paint;
        return shot.effects.Disc(Position(), turn.Right() * half.x, turn.Up() * half.y, shown, blend);
    }
    const auto kept = shot.flat->Keep();
    shot.PlaceFlat(Position(), turn);
    shot.flat->Image(*picture, {-half.x, -half.y, 2 * half.x, 2 * half.y}, shown);
}

}  // namespace engine
