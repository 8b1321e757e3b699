#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigPowerCalculateRecord {
    DESCRIBED_RECORD()
    std::string ID;  // "Gun", "Skin", "SkinCollection", "Card", "Rank" or "Mission"
    float ValPerOne = 0;
};

// What one unit of each pool adds to the player's power.
class ConfigPowerCalculate : public VAzaveziru::GConfigDataTable<ConfigPowerCalculateRecord> {
public:
    ConfigPowerCalculateRecord* GetConfigById(std::string_view id) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
