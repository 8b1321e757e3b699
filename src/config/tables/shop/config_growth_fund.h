#pragma once

#include <string>

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigGrowthFundRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int mission = 0;          // the player can claim the gold after he has won this mission
    int rewardAmount = 0;     // gold
    std::string imageReward;  // the picture of the gold
    float imgPosY = 0;        // how high the picture is in its cell
    std::string desc;         // a text id; empty: the text "Mission" and its number
};

// The growth fund. A player who has bought it can claim gold for each of these missions that he has won.
class ConfigGrowthFund : public VAzaveziru::GConfigDataTable<ConfigGrowthFundRecord> {
public:
    ConfigGrowthFundRecord* GetRecordById(int id) const;
    int GetTotalReward() const;  // the gold of all missions together

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

}  // namespace Orvale
