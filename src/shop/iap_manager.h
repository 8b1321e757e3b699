#pragma once

#include <string>
#include <string_view>

#include "engine/text/format.h"

namespace Orvale {

// The store's products. No store is connected yet, so each has the price that the tables give.
class IAPManager {
public:
    static std::string GetLocalizedPricingSymbolAfter(std::string_view /*sku*/, float defaultPrice,
                                                      bool /*isRealPrice*/) {
        return engine::Format("{0:F2} USD", defaultPrice);
    }
};

}  // namespace Orvale
