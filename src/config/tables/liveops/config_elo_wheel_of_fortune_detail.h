#pragma once

#include <span>

#include "config/config_data_table.h"
#include "terms/item_type.h"
#include "terms/rarity.h"

namespace Orvale {

struct ConfigELOWheelOfFortuneDetailRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string strType;
    std::string Val;  // of a skin, a card and the like
    int RewardAmount = 0;
    int Capacity = 0;  // how often it can be won
    std::string strRarity;
    float IconScale = 0;

    ItemType Type = ItemType::NONE;
    Orvale::Rarity Rarity = Orvale::Rarity::Common;
    void ParseData();
};

// The wheel of fortune event: the slots, in the order in which they stand.
class ConfigELOWheelOfFortuneDetail
    : public VAzaveziru::GConfigDataTable<ConfigELOWheelOfFortuneDetailRecord> {
public:
    ConfigELOWheelOfFortuneDetailRecord* GetConfigByID(int id) const { return FindRecordByIndex("ID", id); }
    // What can still be won, when the slots were won so often. Slots beyond the history count as gone.
    std::vector<ConfigELOWheelOfFortuneDetailRecord*> GetConfigRemainRewards(
        std::span<const int> spinHistory) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
