#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// What ranks give and cost. They begin when all guns and their levels are bought.
struct ConfigRankUpRecord {
    DESCRIBED_RECORD()
    int id = 0;
    float powerIncrease = 0;  // of each rank, as a share of the guns' power
    int rateStep = 0;
    float rateIncrease = 0;
    int range = 0;  // the first rank that the row is for
    float costBasePower = 0;
    float costIncreasePower = 0;
    int costCeilingRank = 0;
    int costCeilingNumber = 0;
    float A = 0, B = 0, C = 0;  // the rank after r costs A * r * r + B * r + C cash
};

class ConfigRankUp : public VAzaveziru::GConfigDataTable<ConfigRankUpRecord> {
public:
    ConfigRankUpRecord* GetConfigAtRank(int rank) const;
    ConfigRankUpRecord* GetCurrentConfigByUserRank() const;  // none for a player without a rank
    ConfigRankUpRecord* GetConfigNextRank() const;

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

}  // namespace Orvale
