#pragma once

#include <string>
#include <string_view>

#include "config/config_data_table.h"

// What packs of cash and gold give on top, by the store's product.
namespace Orvale {

// With the first purchase.
struct CashGoldFirstPurchaseRecord {
    DESCRIBED_RECORD()
    std::string sku;
    int priceType = 0;             // a PriceType: what is bought
    float additionalResource = 0;  // a share of the pack
};

class ConfigCashGoldFirstPurchase : public VAzaveziru::GConfigDataTable<CashGoldFirstPurchaseRecord> {
public:
    CashGoldFirstPurchaseRecord* GetConfigBySku(std::string_view sku) const {
        return FindRecordByIndex("sku", sku);
    }

private:
    void OnDataLoaded() override { RebuildIndexField("sku"); }
};

// While they are promoted.
struct CashGoldPromotionRecord {
    DESCRIBED_RECORD()
    std::string sku;
    int additionalResource = 0;  // an amount
};

class ConfigCashGoldPromotion : public VAzaveziru::GConfigDataTable<CashGoldPromotionRecord> {
public:
    CashGoldPromotionRecord* GetConfigBySku(std::string_view sku) const {
        return FindRecordByIndex("sku", sku);
    }

private:
    void OnDataLoaded() override { RebuildIndexField("sku"); }
};

}  // namespace Orvale
