#pragma once

#include <string>

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigPromotionOfferOnMapRecord {
    DESCRIBED_RECORD()
    std::string Sku;
    int PriorityGroup = 0;
};

// Offers that have an icon on the world map, the lowest groups first.
class ConfigPromotionOfferOnMap : public VAzaveziru::GConfigDataTable<ConfigPromotionOfferOnMapRecord> {
private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
