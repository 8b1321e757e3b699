#include "config/tables/shop/config_cash_gold.h"

namespace Orvale {

DESCRIBE(CashGoldFirstPurchaseRecord, sku, priceType, additionalResource)
DESCRIBE(CashGoldPromotionRecord, sku, additionalResource)
CONFIG_TABLE(ConfigCashGoldFirstPurchase)
CONFIG_TABLE(ConfigCashGoldPromotion)

}  // namespace Orvale
