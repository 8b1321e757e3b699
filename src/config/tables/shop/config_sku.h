#pragma once

#include <string>
#include <string_view>

#include "config/config_data_table.h"
#include "terms/product_type.h"

namespace Orvale {

// Something that the store sells for real money.
struct ConfigSKURecord {
    DESCRIBED_RECORD()
    int id = 0;       // what other tables call it
    std::string sku;  // what the store calls it
    Orvale::ProductType ProductType = Orvale::ProductType::Unknown;
    int DefaultPrice = 0;  // in cents, while the store tells none
};

class ConfigSKU : public VAzaveziru::GConfigDataTable<ConfigSKURecord> {
public:
    bool IsHasSKUWithID(int id) const {
        return FindFirst([&](const auto& row) { return row.id == id; });
    }
    bool IsHasSKU(std::string_view sku) const { return GetRecordBySKU(sku); }
    std::string GetSKUByID(int id) const;  // empty for an unknown product
    ConfigSKURecord* GetRecordBySKU(std::string_view sku) const;

    // In cents: that of its promotion pack, else its own, else what an event asks. 0 when nobody knows.
    int GetDefaultPrice(std::string_view sku) const;
    ProductType GetProductType(std::string_view sku) const;
};

}  // namespace Orvale
