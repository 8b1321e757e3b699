#pragma once

#include "engine/core/enum_info.h"
#include "engine/math/numbers.h"

namespace engine {

// What happens after the end of a clip or a curve. For a curve, Default and Once are the same as Hold.
//   Default   as the clip's file says
//   Once      the clip stops
//   Loop      the clip starts again from the beginning
//   PingPong  the clip plays backwards to the beginning, and then forward again
//   Hold      the clip stays at its end, and still counts as playing
DESCRIBED_ENUM(WrapMode, int, Default, Once, Loop, PingPong, Hold)

// Converts any time into the time between 0 and `length` that is shown then.
inline float Wrap(float time, float length, WrapMode mode) {
    if (length <= 0) return 0;
    if (mode == WrapMode::Loop) return Repeat(time, length);
    if (mode == WrapMode::PingPong) return PingPong(time, length);
    return std::clamp(time, 0.0f, length);
}

}  // namespace engine
