#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// The gacha box is a live event ("ELO") in which the player opens a box with random rewards. The box has
// levels, and this is one of them. On higher levels, rare rewards are more frequent. The five rates are the
// probabilities of the rarities in per cent.
struct ConfigELOGachaBoxRateRecord {
    DESCRIBED_RECORD()
    int Level = 0;         // from 1 on, without gaps
    int LevelUpPoint = 0;  // how many boxes the player must open to get from this level to the next
    float RateCommon = 0;
    float RateUncommon = 0;
    float RateRare = 0;
    float RateLegendary = 0;
    float RateMythic = 0;
};

class ConfigELOGachaBoxRate : public VAzaveziru::GConfigDataTable<ConfigELOGachaBoxRateRecord> {
public:
    // The row of the level, or the last row for higher levels. If a developer has entered other rates with a
    // cheat, this also writes them into the row.
    ConfigELOGachaBoxRateRecord* GetConfigByLevel(int level) const;
    int GetMaxLevel() const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
