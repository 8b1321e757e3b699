#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// How platforms' stores sell a product: any number of times, only once, or for a period.
DESCRIBED_ENUM(ProductType, int, Consumable = 0, NonConsumable = 1, Subscription = 2, Unknown = 3)

}  // namespace Orvale
