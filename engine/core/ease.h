#pragma once

#include "engine/core/enum_info.h"

namespace engine {

// The speed of a movement from its beginning to its end. "In" starts slowly, "Out" ends slowly, "InOut" both.
// Elastic swings like a spring, Back goes slightly beyond its start or end, and Bounce jumps like a ball.
// Flashed explains the last four.
DESCRIBED_ENUM(Ease, int, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic,
               InOutCubic, InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo,
               InOutExpo, InCirc, OutCirc, InOutCirc, InElastic, OutElastic, InOutElastic, InBack, OutBack,
               InOutBack, InBounce, OutBounce, InOutBounce, Flash, InFlash, OutFlash, InOutFlash)

// How much of the way a movement has gone when the share `t` of its time is over. Both go from 0 to 1, but
// with Elastic and Back the result also goes a little below 0 or above 1.
float Eased(Ease ease, float t);

// The flash eases go to the end and back several times. Each way is one stroke, so an even number of strokes
// ends at the beginning. With a `fading` of 1 the strokes become weaker, with -1 they start weak and become
// stronger, and with 0 all are alike. Eased makes two strokes without fading.
float Flashed(Ease ease, float t, float strokes, float fading = 0);

}  // namespace engine
