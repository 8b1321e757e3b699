#pragma once

#include "config/config_data_table.h"
#include "terms/item_type.h"
#include "terms/rarity.h"

// The lucky wheel event: its slots, and what each spin costs.
namespace Orvale {

struct ConfigELOLuckyWheelDetailRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string strType;
    std::string Val;  // of a skin, a card and the like
    int Amount = 0;
    std::string strRarity;
    float IconScale = 0;

    ItemType Type = ItemType::NONE;
    Orvale::Rarity Rarity = Orvale::Rarity::Common;
    void ParseData();
};

class ConfigELOLuckyWheelDetail : public VAzaveziru::GConfigDataTable<ConfigELOLuckyWheelDetailRecord> {
public:
    std::vector<std::string> GetListSkins() const;

private:
    void OnDataLoaded() override { ParseRecords(); }
};

struct ConfigELOLuckyWheelPriceRecord {
    DESCRIBED_RECORD()
    int ID = 0;  // the number of the spin
    int Price = 0;
};

class ConfigELOLuckyWheelPrice : public VAzaveziru::GConfigDataTable<ConfigELOLuckyWheelPriceRecord> {
public:
    ConfigELOLuckyWheelPriceRecord* GetConfigById(int id) const { return FindRecordByIndex("ID", id); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
