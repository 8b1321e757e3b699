#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// How much the device can draw.
DESCRIBED_ENUM(PerformanceType, int, LOW = 0, MEDIUM = 1, HIGH = 2)

}  // namespace Orvale
