/*
 * Writes the mixed colour each frame, with a blend outside 0 to 1 held to its nearer end.
 */
#include "unused/effects/fade_anim_color.h"

namespace Orvale {

DESCRIBE(FadeAnimColor, image, startColor, endColor, blend)

void FadeAnimColor::OnFrame() {
    if (image) image->SetColour(Lerp(startColor, endColor, engine::Clamp01(blend)));
}

}  // namespace Orvale
