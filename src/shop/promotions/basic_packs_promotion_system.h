#pragma once

#include "terms/price_type.h"

namespace Orvale {

// The day's better price for cash or gold, which a lack of either brings on. There are no such packs yet.
class BasicPacksPromotionSystem {
public:
    static void Init() {}
    static void CheckActivePack(PriceType) {}
};

}  // namespace Orvale
