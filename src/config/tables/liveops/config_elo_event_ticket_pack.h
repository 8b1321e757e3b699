#pragma once

#include <string_view>

#include "config/config_data_table.h"

namespace Orvale {

// A pack of tickets for the Wheel of Fortune, a live event ("ELO"). Players buy it with real money.
struct ConfigELOEventTicketPackRecord {
    DESCRIBED_RECORD()
    int SKU = 0;       // the id of the product in ConfigSKU
    int PackName = 0;  // text id
    float Price = 0;   // US dollars
    int Value = 0;     // the number of tickets
};

class ConfigELOEventTicketPack : public VAzaveziru::GConfigDataTable<ConfigELOEventTicketPackRecord> {
public:
    // `sku` is the store's own name for the product, and not the number in the column SKU.
    ConfigELOEventTicketPackRecord* GetConfigBySku(std::string_view sku) const;

private:
    void OnDataLoaded() override { RebuildIndexField("SKU"); }
};

}  // namespace Orvale
