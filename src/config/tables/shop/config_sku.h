#pragma once

#include <string>
#include <string_view>

#include "config/config_data_table.h"
#include "terms/product_type.h"

namespace Orvale {

struct ConfigSKURecord {
    DESCRIBED_RECORD()
    int id = 0;       // other tables refer to the product by this number (purchaseId)
    std::string sku;  // the product's name in the platform's store
    Orvale::ProductType ProductType = Orvale::ProductType::Unknown;
    int DefaultPrice = 0;  // US cents; used until the platform's store has told its own price
};

// All products that the game sells for real money.
class ConfigSKU : public VAzaveziru::GConfigDataTable<ConfigSKURecord> {
public:
    bool IsHasSKUWithID(int id) const {
        return FindFirst([&](const auto& row) { return row.id == id; });
    }
    bool IsHasSKU(std::string_view sku) const { return GetRecordBySKU(sku); }
    std::string GetSKUByID(int id) const;  // empty if there is no such product
    ConfigSKURecord* GetRecordBySKU(std::string_view sku) const;

    // The price in US cents. ConfigPromotionPacks comes first, then `DefaultPrice`, then the products of live
    // events. The result is 0 if none of them has a price, or if this table lacks the product.
    int GetDefaultPrice(std::string_view sku) const;
    ProductType GetProductType(std::string_view sku) const;
};

}  // namespace Orvale
