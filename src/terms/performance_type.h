#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// How fast the device can draw. The game adapts its graphics to this.
DESCRIBED_ENUM(PerformanceType, int, LOW = 0, MEDIUM = 1, HIGH = 2)

}  // namespace Orvale
