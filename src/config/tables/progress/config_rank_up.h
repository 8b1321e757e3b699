#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// What ranks cost, and how much power they give. When a player has all guns and the last gun level, he can
// buy ranks instead of gun levels.
struct ConfigRankUpRecord {
    DESCRIBED_RECORD()
    int id = 0;
    float powerIncrease = 0;  // how much power each rank adds, as a share of the power from gun levels
    int rateStep = 0;         // unused
    float rateIncrease = 0;   // unused
    int range = 0;            // the first rank that the row is for; the row ends where the next one begins
    // These four are unused. The cost depends only on A, B and C.
    float costBasePower = 0;
    float costIncreasePower = 0;
    int costCeilingRank = 0;
    int costCeilingNumber = 0;
    float A = 0, B = 0, C = 0;  // a player of rank r pays A * r * r + B * r + C cash for the next rank
};

class ConfigRankUp : public VAzaveziru::GConfigDataTable<ConfigRankUpRecord> {
public:
    ConfigRankUpRecord* GetConfigAtRank(int rank) const;     // null before the first row
    ConfigRankUpRecord* GetCurrentConfigByUserRank() const;  // null if the player has no rank yet
    ConfigRankUpRecord* GetConfigNextRank() const;           // the row for the player's next rank

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

}  // namespace Orvale
