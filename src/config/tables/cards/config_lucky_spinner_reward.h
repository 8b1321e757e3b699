#pragma once

#include "config/config_data_table.h"
#include "terms/spinner_reward_type.h"

namespace Orvale {

struct ConfigLuckySpinnerRewardRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string strRewardType;
    int BaseCash = 0;
    int InputReward = 0;  // of a cash slot: the cash that each hundred won missions add

    SpinnerRewardType RewardType = SpinnerRewardType::Gold1;  // also for an unknown name
    void ParseData();
};

// The slots of the lucky spinner.
class ConfigLuckySpinnerReward : public VAzaveziru::GConfigDataTable<ConfigLuckySpinnerRewardRecord> {
public:
    ConfigLuckySpinnerRewardRecord* GetConfigByID(int id) const { return FindRecordByIndex("ID", id); }

private:
    void OnDataLoaded() override;
};

struct AFKRewardRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string strRewardType;
    int Amount = 0;  // each `Mins` minutes
    int Mins = 0;
    std::uint8_t show = 0;  // 1: is listed

    SpinnerRewardType RewardType = SpinnerRewardType::Gold1;
    void ParseData();
};

// What players get for the time they were away.
class ConfigAFKRewards : public VAzaveziru::GConfigDataTable<AFKRewardRecord> {
public:
    AFKRewardRecord* GetConfigByID(int id) const { return FindRecordByIndex("ID", id); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
