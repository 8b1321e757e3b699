#pragma once

#include "config/config_data_table.h"
#include "terms/item_type.h"

// The tables of the exchange spin, a live event ("ELO"). The player spins a wheel, which also gives him
// crystals. With crystals he buys other rewards. Certain numbers of spins give further rewards.
namespace Orvale {

// A reward on the wheel.
struct ConfigELOExchangeSpinRewardRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string StrType;     // the name of an ItemType
    std::string RewardID;    // which skin, card or box, such as "MGL_30"; empty for money and the like
    std::string SpriteName;  // the picture
    float IconScaleX = 0;    // nothing reads these two
    float IconScaleY = 0;
    int RewardAmount = 0;
    int ReceiveTimes = 0;  // how often the player can win the reward; 0 for any number of times
    float Rate = 0;        // how likely the reward is, compared to the others on the wheel

    ItemType Type = ItemType::NONE;
    void ParseData() { Type = engine::ParseEnum<ItemType>(StrType); }
};

class ConfigELOExchangeSpinRewards : public VAzaveziru::GConfigDataTable<ConfigELOExchangeSpinRewardRecord> {
public:
    // In error messages, this table has the name of the Lucky Wheel's table. Its rows come from another file,
    // ConfigELOExchangeSpinRewards.
    ConfigELOExchangeSpinRewards() : GConfigDataTable("ConfigELOLuckyWheelDetail") {}

    ConfigELOExchangeSpinRewardRecord* GetConfigById(int id) const { return FindRecordByIndex("ID", id); }

private:
    void OnDataLoaded() override;
};

// A reward that the player buys with crystals. Most columns mean the same as for the wheel's rewards.
struct ConfigELOExchangeSpinExchangeRewardRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string StrType;
    std::string RewardID;
    std::string SpriteName;
    float IconScaleX = 0;
    float IconScaleY = 0;
    int RewardAmount = 0;
    int ExchangeTimes = 0;  // how often the player can buy the reward; 0 for any number of times
    int CrystalCost = 0;    // the price of one purchase

    ItemType Type = ItemType::NONE;
    void ParseData() { Type = engine::ParseEnum<ItemType>(StrType); }
};

class ConfigELOExchangeSpinExchangeRewards
    : public VAzaveziru::GConfigDataTable<ConfigELOExchangeSpinExchangeRewardRecord> {
public:
    ConfigELOExchangeSpinExchangeRewardRecord* GetConfigById(int id) const {
        return FindRecordByIndex("ID", id);
    }

private:
    void OnDataLoaded() override;
};

// A reward for a number of spins.
struct ConfigELOExchangeSpinMilestoneRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int SpinRequire = 0;  // the number of spins, counted from the start of the event
    std::string RewardTypeStr;
    std::string RewardID;
    int RewardAmount = 0;

    ItemType RewardType = ItemType::NONE;
    void ParseData() { RewardType = engine::ParseEnum<ItemType>(RewardTypeStr); }
};

class ConfigELOExchangeSpinMilestones
    : public VAzaveziru::GConfigDataTable<ConfigELOExchangeSpinMilestoneRecord> {
public:
    ConfigELOExchangeSpinMilestoneRecord* GetConfigById(int id) const { return FindRecordByIndex("ID", id); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
