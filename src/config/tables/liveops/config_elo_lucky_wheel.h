#pragma once

#include "config/config_data_table.h"
#include "terms/item_type.h"
#include "terms/rarity.h"

// The rewards and the prices of the Lucky Wheel, a live event ("ELO"). Each reward can be won only once, and
// each spin costs more than the one before.
namespace Orvale {

struct ConfigELOLuckyWheelDetailRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string strType;  // the name of an ItemType
    std::string Val;      // which skin or card, such as "AK47_30", or the picture of other rewards
    int Amount = 0;
    std::string strRarity;  // decides how likely the reward is, see ConfigELOLuckyWheelRate
    float IconScale = 0;    // a factor for the size of the picture

    ItemType Type = ItemType::NONE;
    Orvale::Rarity Rarity = Orvale::Rarity::Common;
    void ParseData();
};

class ConfigELOLuckyWheelDetail : public VAzaveziru::GConfigDataTable<ConfigELOLuckyWheelDetailRecord> {
public:
    std::vector<std::string> GetListSkins() const;  // all skins among the rewards

private:
    void OnDataLoaded() override { ParseRecords(); }
};

struct ConfigELOLuckyWheelPriceRecord {
    DESCRIBED_RECORD()
    int ID = 0;     // how many rewards the player has won before the spin: 0 for his first spin
    int Price = 0;  // gold
};

class ConfigELOLuckyWheelPrice : public VAzaveziru::GConfigDataTable<ConfigELOLuckyWheelPriceRecord> {
public:
    ConfigELOLuckyWheelPriceRecord* GetConfigById(int id) const { return FindRecordByIndex("ID", id); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
