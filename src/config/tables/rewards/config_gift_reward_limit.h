#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigGiftRewardLimitRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string Type;  // "Boss" for all battles with one, else the name of a BattleDifficulty
    int Cash = 0;
    int Token = 0;
    int RdPercent = 0;  // how far a battle's limits lie around these

    ConfigGiftRewardLimitRecord CloneMe() const { return *this; }
};

// The most that a single drop may give in a battle.
class ConfigGiftRewardLimit : public VAzaveziru::GConfigDataTable<ConfigGiftRewardLimitRecord> {
public:
    // None when several rows have this type.
    ConfigGiftRewardLimitRecord* GetConfig(std::string_view t) const;
    ConfigGiftRewardLimitRecord* GetConfig(int ID) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
