#pragma once

#include <string>
#include "engine/data/date_time.h"

namespace Orvale {

// A promotion pack that the player can buy now.
struct PromoPacksData {
    std::string sku;
    engine::DateTime date_EndPromo = {};
};

}  // namespace Orvale
