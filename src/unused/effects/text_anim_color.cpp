/*
 * Writes the blended colour every frame, with blend held within 0 to 1.
 */
#include "unused/effects/text_anim_color.h"

namespace Orvale {

DESCRIBE(TextAnimColor, textMesh, startColor, endColor, blend)

void TextAnimColor::OnFrame() {
    if (textMesh) textMesh->SetColour(Lerp(startColor, endColor, engine::Clamp01(blend)));
}

}  // namespace Orvale
