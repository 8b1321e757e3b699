#pragma once

#include "config/config_data_table.h"
#include "terms/item_type.h"

// The step-up purchase event: offers that open one after the other, and what is in them.
namespace Orvale {

DESCRIBED_ENUM(ELO_SUPContainObjectStyle, int, Gray = 0, Green = 1, Blue = 2, Orange = 3, BigOrange = 4)
DESCRIBED_ENUM(ELO_SUPItemType, int, Free = 0, WatchAds = 1, Gold = 2, IAP = 3)

struct ConfigELOStepUpPurchaseItemsRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int ItemDetail = 0;  // the ID of its content in ConfigELOStepUpPurchaseItemDetail
    std::string str_ELO_SUPContainObjectStyle;
    std::string str_ELO_SUPItemType;
    std::string Val;  // the product in the store, of an IAP step
    float Amount = 0;

    Orvale::ELO_SUPContainObjectStyle ELO_SUPContainObjectStyle = Orvale::ELO_SUPContainObjectStyle::Gray;
    Orvale::ELO_SUPItemType ELO_SUPItemType = Orvale::ELO_SUPItemType::Free;  // how it is paid
    void ParseData();
};

class ConfigELOStepUpPurchaseItems : public VAzaveziru::GConfigDataTable<ConfigELOStepUpPurchaseItemsRecord> {
public:
    ConfigELOStepUpPurchaseItemsRecord* GetConfigById(int id) const { return FindRecordByIndex("ID", id); }
    ConfigELOStepUpPurchaseItemsRecord* GetConfigBySKU(std::string_view sku) const;

private:
    void OnDataLoaded() override;
};

struct ConfigELOStepUpPurchaseItemDetailRecord {
    DESCRIBED_RECORD()
    int ID = 0;  // shared by all that one step holds
    std::string str_Type;
    std::string Val;
    int Amount = 0;

    ItemType Type = ItemType::NONE;
    void ParseData() { Type = engine::ParseEnum<ItemType>(str_Type); }
};

class ConfigELOStepUpPurchaseItemDetail
    : public VAzaveziru::GConfigDataTable<ConfigELOStepUpPurchaseItemDetailRecord> {
public:
    std::vector<ConfigELOStepUpPurchaseItemDetailRecord*> GetConfigById(int id) const;

private:
    void OnDataLoaded() override { ParseRecords(); }
};

}  // namespace Orvale
