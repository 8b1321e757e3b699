#pragma once

#include "engine/core/enum_info.h"
#include "engine/math/numbers.h"

namespace engine {

// What follows when time has passed the end of a clip or a curve. "Default" leaves that to the clip; after
// "Once" a clip has ended, while "Hold" goes on to play its end.
DESCRIBED_ENUM(WrapMode, int, Default, Once, Loop, PingPong, Hold)

// The time inside [0, length] that is shown at `time`.
inline float Wrap(float time, float length, WrapMode mode) {
    if (length <= 0) return 0;
    if (mode == WrapMode::Loop) return Repeat(time, length);
    if (mode == WrapMode::PingPong) return PingPong(time, length);
    return std::clamp(time, 0.0f, length);
}

}  // namespace engine
