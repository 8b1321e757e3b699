#pragma once

#include "config/config_data_table.h"
#include "terms/spinner_reward_type.h"

namespace Orvale {

// A slot of the lucky spinner, and its prize.
struct ConfigLuckySpinnerRewardRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string strRewardType;  // the name of a SpinnerRewardType
    // The highest prize of cash, CashJackpot, is BaseCash, plus InputReward for each 100 missions that the
    // player has won. Cash1 to Cash3 are fixed shares of this sum, which SlotPrize calculates. For all other
    // prizes, InputReward is the amount.
    int BaseCash = 0;
    int InputReward = 0;

    // Not a column: ParseData reads it from strRewardType. An unknown name counts as Gold1.
    SpinnerRewardType RewardType = SpinnerRewardType::Gold1;
    void ParseData();
};

class ConfigLuckySpinnerReward : public VAzaveziru::GConfigDataTable<ConfigLuckySpinnerRewardRecord> {
public:
    ConfigLuckySpinnerRewardRecord* GetConfigByID(int id) const { return FindRecordByIndex("ID", id); }

private:
    void OnDataLoaded() override;
};

// A reward for the time in which the player did not play (AFK is short for "away from keyboard"). He gets
// `Amount` for each `Mins` minutes.
struct AFKRewardRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string strRewardType;  // the name of a SpinnerRewardType
    int Amount = 0;
    int Mins = 0;
    std::uint8_t show = 0;  // 1: the popup lists this reward

    // Not a column: ParseData reads it from strRewardType. An unknown name counts as Gold1.
    SpinnerRewardType RewardType = SpinnerRewardType::Gold1;
    void ParseData();
};

class ConfigAFKRewards : public VAzaveziru::GConfigDataTable<AFKRewardRecord> {
public:
    AFKRewardRecord* GetConfigByID(int id) const { return FindRecordByIndex("ID", id); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
