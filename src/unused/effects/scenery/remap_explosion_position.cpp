/*
 * Adds heightOffset times time to the current positions in each late frame; a piece that nothing
 * puts back in between would keep rising.
 */
#include "unused/effects/scenery/remap_explosion_position.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(RemapExplosionPosition, animObjs, heightOffset, time, anim, Reset)

void RemapExplosionPosition::OnLateFrame() {
    for (const auto& piece : animObjs)
        piece->SetPosition(piece->Position() + Vec3::Up() * (heightOffset * time));
}

}  // namespace Orvale
