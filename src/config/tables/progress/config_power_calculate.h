#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigPowerCalculateRecord {
    DESCRIBED_RECORD()
    std::string ID;       // the pool: "Gun", "Skin", "SkinCollection", "Card", "Rank" or "Mission"
    float ValPerOne = 0;  // the size of a full step, as a share: 1 is 100 per cent
};

// How bonuses raise the player's power. All bonuses of one kind are added up in a pool. With steps of 1, a
// sum of 2.5 multiplies the power by 2 * 2 * 1.5: by 2 for each full step, and by 1.5 for the rest.
class ConfigPowerCalculate : public VAzaveziru::GConfigDataTable<ConfigPowerCalculateRecord> {
public:
    ConfigPowerCalculateRecord* GetConfigById(std::string_view id) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
