#pragma once

#include <string>

#include "config/config_data_table.h"

namespace Orvale {

// A mission that pays gold to those who bought the fund.
struct ConfigGrowthFundRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int mission = 0;
    int rewardAmount = 0;  // gold
    std::string imageReward;
    float imgPosY = 0;
    std::string desc;
};

class ConfigGrowthFund : public VAzaveziru::GConfigDataTable<ConfigGrowthFundRecord> {
public:
    ConfigGrowthFundRecord* GetRecordById(int id) const;
    int GetTotalReward() const;

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

}  // namespace Orvale
