#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The player's choice which hits show their damage as a number: critical hits, none or all. The save keeps
// the number of the value.
DESCRIBED_ENUM(eShowDamage, int, IsCrit = 0, Never = 1, Alway = 2)

}  // namespace Orvale
