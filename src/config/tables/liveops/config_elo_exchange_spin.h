#pragma once

#include "config/config_data_table.h"
#include "terms/item_type.h"

// The exchange spin event: what its wheel gives, what its crystals buy, and rewards for many spins.
namespace Orvale {

struct ConfigELOExchangeSpinRewardRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string StrType;
    std::string RewardID;  // of a skin, a card and the like
    std::string SpriteName;
    float IconScaleX = 0;
    float IconScaleY = 0;
    int RewardAmount = 0;
    int ReceiveTimes = 0;  // how often it can be won
    float Rate = 0;

    ItemType Type = ItemType::NONE;
    void ParseData() { Type = engine::ParseEnum<ItemType>(StrType); }
};

class ConfigELOExchangeSpinRewards : public VAzaveziru::GConfigDataTable<ConfigELOExchangeSpinRewardRecord> {
public:
    ConfigELOExchangeSpinRewards() : GConfigDataTable("ConfigELOLuckyWheelDetail") {}

    ConfigELOExchangeSpinRewardRecord* GetConfigById(int id) const { return FindRecordByIndex("ID", id); }

private:
    void OnDataLoaded() override;
};

struct ConfigELOExchangeSpinExchangeRewardRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string StrType;
    std::string RewardID;
    std::string SpriteName;
    float IconScaleX = 0;
    float IconScaleY = 0;
    int RewardAmount = 0;
    int ExchangeTimes = 0;  // how often it can be bought
    int CrystalCost = 0;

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

struct ConfigELOExchangeSpinMilestoneRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int SpinRequire = 0;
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
