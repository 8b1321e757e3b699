#pragma once

#include <string>

namespace Orvale {

// A promotion pack that the player can buy now.
struct PromoPacksData {
    std::string sku;
};

}  // namespace Orvale
