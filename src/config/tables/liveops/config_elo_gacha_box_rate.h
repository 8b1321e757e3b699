#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigELOGachaBoxRateRecord {
    DESCRIBED_RECORD()
    int Level = 0;
    int LevelUpPoint = 0;  // that lead on to the next level
    float RateCommon = 0;
    float RateUncommon = 0;
    float RateRare = 0;
    float RateLegendary = 0;
    float RateMythic = 0;
};

// The gacha box event: how likely each rarity is on each level of the box.
class ConfigELOGachaBoxRate : public VAzaveziru::GConfigDataTable<ConfigELOGachaBoxRateRecord> {
public:
    ConfigELOGachaBoxRateRecord* GetConfigByLevel(int level) const;  // the last row for levels beyond it
    int GetMaxLevel() const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
