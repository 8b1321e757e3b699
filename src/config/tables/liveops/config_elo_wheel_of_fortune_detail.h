#pragma once

#include <span>

#include "config/config_data_table.h"
#include "terms/item_type.h"
#include "terms/rarity.h"

namespace Orvale {

// A reward of the Wheel of Fortune, a live event ("ELO"). Each reward has a slot on the wheel.
struct ConfigELOWheelOfFortuneDetailRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string strType;  // the name of an ItemType
    std::string Val;      // which skin, card or box, or the picture of other rewards
    int RewardAmount = 0;
    int Capacity = 0;       // how often the player can win the reward
    std::string strRarity;  // decides how likely the reward is, see ConfigELOWheelOfFortuneRate
    float IconScale = 0;    // a factor for the size of the picture

    ItemType Type = ItemType::NONE;
    Orvale::Rarity Rarity = Orvale::Rarity::Common;
    void ParseData();
};

// All rewards, in the order of the slots on the wheel.
class ConfigELOWheelOfFortuneDetail
    : public VAzaveziru::GConfigDataTable<ConfigELOWheelOfFortuneDetailRecord> {
public:
    ConfigELOWheelOfFortuneDetailRecord* GetConfigByID(int id) const { return FindRecordByIndex("ID", id); }
    // The rewards that the player can still win. `spinHistory` says how often he has won each reward, in the
    // order of the table. If `spinHistory` is too short, the last rewards are left out.
    std::vector<ConfigELOWheelOfFortuneDetailRecord*> GetConfigRemainRewards(
        std::span<const int> spinHistory) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
