#pragma once

#include "config/config_data_table.h"
#include "terms/booster_type.h"

namespace Orvale {

// A booster at one of its levels. It gives the player more damage, larger clips or more cash for some
// battles. The player fills his boosters in the supplies, a box on the world map. Some fillings are free,
// and for others he watches an ad.
struct ConfigSupplyBoxRecord {
    DESCRIBED_RECORD()
    std::string strBoosterType;
    float Value = 0;        // how much the booster adds: 0.1 is a tenth more
    int BoosterNum = 0;     // the number of battles for which a full booster lasts
    int UpgradePoints = 0;  // how often the player has to fill the booster to reach its next level
    int MaxPerDay = 0;      // how often a day the player can fill the booster by watching an ad
    float Duration = 0;     // minutes after which the booster ends, even if battles are left

    Orvale::BoosterType BoosterType = Orvale::BoosterType::None;  // from strBoosterType
    void ParseData();
};

// All boosters. The rows of one type are its levels in ascending order, and the first of them is level 1.
class ConfigSupplyBox : public VAzaveziru::GConfigDataTable<ConfigSupplyBoxRecord> {
public:
    std::vector<ConfigSupplyBoxRecord*> GetConfigByBoosterType(BoosterType boosterType) const;  // all levels
    // The row of the level `lv`. For levels beyond the last, this is the last row.
    ConfigSupplyBoxRecord* GetConfigByBoosterType(BoosterType boosterType, int lv) const;

private:
    void OnDataLoaded() override { ParseRecords(); }
};

}  // namespace Orvale
