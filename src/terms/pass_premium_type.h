#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// What the player bought of a season pass.
DESCRIBED_ENUM(PassPremiumType, int, None = 0, Premium = 1, Premium_Plus = 2)

}  // namespace Orvale
