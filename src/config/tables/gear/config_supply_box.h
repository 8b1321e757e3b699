#pragma once

#include "config/config_data_table.h"
#include "terms/booster_type.h"

namespace Orvale {

struct ConfigSupplyBoxRecord {
    DESCRIBED_RECORD()
    std::string strBoosterType;
    float Value = 0;  // how much it adds: 0.1 is a tenth
    int BoosterNum = 0;
    int UpgradePoints = 0;  // to the next level
    int MaxPerDay = 0;
    float Duration = 0;

    Orvale::BoosterType BoosterType = Orvale::BoosterType::None;
    void ParseData();
};

// The boosters of the supply boxes in battles. The rows of a type are its levels, from 1 on.
class ConfigSupplyBox : public VAzaveziru::GConfigDataTable<ConfigSupplyBoxRecord> {
public:
    std::vector<ConfigSupplyBoxRecord*> GetConfigByBoosterType(BoosterType boosterType) const;
    ConfigSupplyBoxRecord* GetConfigByBoosterType(BoosterType boosterType, int lv) const;  // at most the last

private:
    void OnDataLoaded() override { ParseRecords(); }
};

}  // namespace Orvale
