#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The setting that decides which hits show their damage as a number: critical hits, none or all. The save
// contains these numbers, so they can't be changed.
DESCRIBED_ENUM(eShowDamage, int, IsCrit = 0, Never = 1, Alway = 2)

}  // namespace Orvale
