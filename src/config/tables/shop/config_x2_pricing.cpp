#include "config/tables/shop/config_x2_pricing.h"

namespace Orvale {

DESCRIBE(X2PricingRecord, Sku)
CONFIG_TABLE(ConfigX2Pricing)

}  // namespace Orvale
