#pragma once

#include <string>
#include <string_view>

#include "config/config_data_table.h"

// Packs of cash and gold sometimes contain more than usual. `sku` is the pack's name in the platform's store.
namespace Orvale {

struct CashGoldFirstPurchaseRecord {
    DESCRIBED_RECORD()
    std::string sku;
    int priceType = 0;             // what the pack contains, as a PriceType: 1 is gold, 2 is cash
    float additionalResource = 0;  // the bonus as a share of the pack: 1 doubles it
};

// The bonus when a player buys a pack for the first time.
class ConfigCashGoldFirstPurchase : public VAzaveziru::GConfigDataTable<CashGoldFirstPurchaseRecord> {
public:
    CashGoldFirstPurchaseRecord* GetConfigBySku(std::string_view sku) const {
        return FindRecordByIndex("sku", sku);
    }

private:
    void OnDataLoaded() override { RebuildIndexField("sku"); }
};

struct CashGoldPromotionRecord {
    DESCRIBED_RECORD()
    std::string sku;
    int additionalResource = 0;  // the bonus in gold or cash; cash also grows with the player's progress
};

// The bonus while a promotion of cash or gold runs.
class ConfigCashGoldPromotion : public VAzaveziru::GConfigDataTable<CashGoldPromotionRecord> {
public:
    CashGoldPromotionRecord* GetConfigBySku(std::string_view sku) const {
        return FindRecordByIndex("sku", sku);
    }

private:
    void OnDataLoaded() override { RebuildIndexField("sku"); }
};

}  // namespace Orvale
