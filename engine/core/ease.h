#pragma once

#include "engine/core/enum_info.h"

namespace engine {

DESCRIBED_ENUM(Ease, int, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic,
               InOutCubic, InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo,
               InOutExpo, InCirc, OutCirc, InOutCirc, InElastic, OutElastic, InOutElastic, InBack, OutBack,
               InOutBack, InBounce, OutBounce, InOutBounce)

// How far along something is at the share `t` (0 to 1) of its time.
float Eased(Ease ease, float t);

}  // namespace engine
