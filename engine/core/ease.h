#pragma once

#include "engine/core/enum_info.h"

namespace engine {

// The speed of a movement from its beginning to its end. "In" starts slowly, "Out" ends slowly, "InOut" both.
DESCRIBED_ENUM(Ease, int, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic,
               InOutCubic, InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo,
               InOutExpo, InCirc, OutCirc, InOutCirc, InElastic, OutElastic, InOutElastic, InBack, OutBack,
               InOutBack, InBounce, OutBounce, InOutBounce, Flash, InFlash, OutFlash, InOutFlash)

// The part of the way that a movement has gone after the part `t` of its time, both from 0 to 1. With Elastic
// and Back, the result also goes a little below 0 or above 1.
float Eased(Ease ease, float t);

// The flash eases go to the end and back several times. Each way is one stroke, so an even number of strokes
// ends at the beginning. `fading` from 0 to 1 lets the strokes become weaker, and from 0 to -1 they start
// weak and become stronger. Eased makes two strokes without fading.
float Flashed(Ease ease, float t, float strokes, float fading = 0);

}  // namespace engine
