#pragma once

#include <string>
#include <string_view>

#include "config/config_data_table.h"

namespace Orvale {

struct X2PricingRecord {
    DESCRIBED_RECORD()
    std::string Sku;
};

// Products of the platform's store that cost twice the usual price. No code reads this table at present.
class ConfigX2Pricing : public VAzaveziru::GConfigDataTable<X2PricingRecord> {
public:
    bool IsContainSku(std::string_view sku) const { return FindRow("Sku", sku); }

private:
    void OnDataLoaded() override { RebuildIndexField("Sku"); }
};

}  // namespace Orvale
