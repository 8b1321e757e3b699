#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// What the endless mode pays. No files come with these tables.

struct ConfigEndlessRewardRecord {
    DESCRIBED_RECORD()
    int Wave = 0;
    int FirstRewardGold = 0;
    int RewardCash = 0;
};

class ConfigEndlessReward : public VAzaveziru::GConfigDataTable<ConfigEndlessRewardRecord> {
public:
    ConfigEndlessRewardRecord* GetConfigByWave(int wave) const;
    bool GetRewardByWave(int wave, int& gold, int& cash) const;  // waves beyond 45 pay like that one

private:
    void OnDataLoaded() override;
};

struct ConfigEndlessRewardRandomRecord {
    DESCRIBED_RECORD()
    std::uint8_t Id = 0;
    std::uint8_t Option = 0;  // from 1; one row of each is offered
    std::uint8_t Rate = 0;    // per cent
    std::uint8_t IdItem = 0;
    std::string ItemName;
    std::uint8_t GunId = 0;  // 0: any gun
    int Number = 0;

    ConfigEndlessRewardRandomRecord Clone() const { return *this; }
};

class ConfigEndlessRewardRandom : public VAzaveziru::GConfigDataTable<ConfigEndlessRewardRandomRecord> {
public:
    using Rows = std::vector<ConfigEndlessRewardRandomRecord*>;

    Rows GetRewardRandomByGunId(int gunid) const;
    ConfigEndlessRewardRandomRecord* GetRandomRewardInList(const Rows& rewardlist) const;

    // For developers: rare rewards come more often.
    void CheatBoostReward() { ChangeRates(1); }
    void UnCheatBoostReward() { ChangeRates(-1); }

private:
    void OnDataLoaded() override;
    void ChangeRates(int sign);
};

}  // namespace Orvale
