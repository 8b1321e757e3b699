#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// Which hits show their damage as a number. The save record keeps the value.
DESCRIBED_ENUM(eShowDamage, int, IsCrit = 0, Never = 1, Alway = 2)

}  // namespace Orvale
