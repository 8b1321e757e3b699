/*
 * Sorts the rows by PriorityGroup once they are loaded, with equal groups kept in the file's
 * order, then indexes them by Sku.
 */
#include "config/tables/shop/config_promotion_offer_on_map.h"

#include <algorithm>

namespace Orvale {

DESCRIBE(ConfigPromotionOfferOnMapRecord, Sku, PriorityGroup)
CONFIG_TABLE(ConfigPromotionOfferOnMap)

void ConfigPromotionOfferOnMap::OnDataLoaded() {
    std::ranges::stable_sort(records, {}, &ConfigPromotionOfferOnMapRecord::PriorityGroup);
    RebuildIndexField("Sku");
}

}  // namespace Orvale
