#pragma once

#include "config/config_data_table.h"
#include "terms/item_type.h"

// The tables of the step-up purchase, a live event ("ELO") with a row of offers. Each offer is a step. The
// player must take it before the next one opens.
namespace Orvale {

// The frame of a step. "SUP" stands for "step-up purchase".
DESCRIBED_ENUM(ELO_SUPContainObjectStyle, int, Gray = 0, Green = 1, Blue = 2, Orange = 3, BigOrange = 4)
// How the player pays for a step. IAP means real money.
DESCRIBED_ENUM(ELO_SUPItemType, int, Free = 0, WatchAds = 1, Gold = 2, IAP = 3)

struct ConfigELOStepUpPurchaseItemsRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int ItemDetail = 0;  // the ID of the step's rewards in ConfigELOStepUpPurchaseItemDetail
    std::string str_ELO_SUPContainObjectStyle;
    std::string str_ELO_SUPItemType;
    std::string Val;   // the store's name of the product; empty if the step does not cost real money
    float Amount = 0;  // the price: gold, or US dollars for IAP

    // ---- No columns: ParseData takes these from the columns above.
    Orvale::ELO_SUPContainObjectStyle ELO_SUPContainObjectStyle = Orvale::ELO_SUPContainObjectStyle::Gray;
    Orvale::ELO_SUPItemType ELO_SUPItemType = Orvale::ELO_SUPItemType::Free;
    void ParseData();
};

class ConfigELOStepUpPurchaseItems : public VAzaveziru::GConfigDataTable<ConfigELOStepUpPurchaseItemsRecord> {
public:
    ConfigELOStepUpPurchaseItemsRecord* GetConfigById(int id) const { return FindRecordByIndex("ID", id); }
    ConfigELOStepUpPurchaseItemsRecord* GetConfigBySKU(std::string_view sku) const;

private:
    void OnDataLoaded() override;
};

// A reward of a step.
struct ConfigELOStepUpPurchaseItemDetailRecord {
    DESCRIBED_RECORD()
    int ID = 0;            // all rewards of a step have the same ID
    std::string str_Type;  // the name of an ItemType
    std::string Val;       // which skin, card or box, or the picture of other rewards
    int Amount = 0;

    ItemType Type = ItemType::NONE;
    void ParseData() { Type = engine::ParseEnum<ItemType>(str_Type); }
};

class ConfigELOStepUpPurchaseItemDetail
    : public VAzaveziru::GConfigDataTable<ConfigELOStepUpPurchaseItemDetailRecord> {
public:
    std::vector<ConfigELOStepUpPurchaseItemDetailRecord*> GetConfigById(int id) const;  // all rewards

private:
    void OnDataLoaded() override { ParseRecords(); }
};

}  // namespace Orvale
