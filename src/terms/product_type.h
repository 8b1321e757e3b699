#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// How stores sell something: again and again, once, or for a time.
DESCRIBED_ENUM(ProductType, int, Consumable = 0, NonConsumable = 1, Subscription = 2, Unknown = 3)

}  // namespace Orvale
