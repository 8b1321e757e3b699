#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// Which version of a season pass the player has bought.
DESCRIBED_ENUM(PassPremiumType, int, None = 0, Premium = 1, Premium_Plus = 2)

}  // namespace Orvale
