#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigGiftRewardLimitRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string Type;   // "Boss" for battles with a boss, otherwise the name of a BattleDifficulty
    int Cash = 0;       // the most cash in one drop
    int Token = 0;      // the most event tokens in one drop
    int RdPercent = 0;  // each battle changes both limits at random, by up to this many per cent

    ConfigGiftRewardLimitRecord CloneMe() const { return *this; }
};

// The most that an enemy may drop at once, depending on the battle.
class ConfigGiftRewardLimit : public VAzaveziru::GConfigDataTable<ConfigGiftRewardLimitRecord> {
public:
    // `t` is a value of the column Type. The result is null if no row or several rows have it.
    ConfigGiftRewardLimitRecord* GetConfig(std::string_view t) const;
    ConfigGiftRewardLimitRecord* GetConfig(int ID) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
