#pragma once

#include <string>

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigPromotionOfferOnMapRecord {
    DESCRIBED_RECORD()
    std::string Sku;        // a pack of ConfigPromotionPacks
    int PriorityGroup = 0;  // the map shows at most one pack of each group
};

// Packs that can have an icon on the world map, sorted by their groups. There are only a few places for
// icons, and the lowest groups get them first.
class ConfigPromotionOfferOnMap : public VAzaveziru::GConfigDataTable<ConfigPromotionOfferOnMapRecord> {
private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
