#pragma once

#include "engine/core/enum_info.h"

namespace engine {

DESCRIBED_ENUM(Ease, int, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic,
               InOutCubic, InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo,
               InOutExpo, InCirc, OutCirc, InOutCirc, InElastic, OutElastic, InOutElastic, InBack, OutBack,
               InOutBack, InBounce, OutBounce, InOutBounce, Flash, InFlash, OutFlash, InOutFlash)

// How far along something is at the share `t` (0 to 1) of its time.
float Eased(Ease ease, float t);

// One of the flash eases: so many strokes, there and back in turn, so that an even number ends where it
// began. With `fading` up to 1 they grow weaker, down to -1 they begin weak. Eased makes two.
float Flashed(Ease ease, float t, float strokes, float fading = 0);

}  // namespace engine
