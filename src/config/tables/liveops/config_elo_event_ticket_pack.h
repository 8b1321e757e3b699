#pragma once

#include <string_view>

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigELOEventTicketPackRecord {
    DESCRIBED_RECORD()
    int SKU = 0;       // of its product in ConfigSKU
    int PackName = 0;  // text
    float Price = 0;
    int Value = 0;  // tickets
};

// The wheel of fortune event: packs of tickets.
class ConfigELOEventTicketPack : public VAzaveziru::GConfigDataTable<ConfigELOEventTicketPackRecord> {
public:
    ConfigELOEventTicketPackRecord* GetConfigBySku(std::string_view sku) const;  // by what the store calls it

private:
    void OnDataLoaded() override { RebuildIndexField("SKU"); }
};

}  // namespace Orvale
