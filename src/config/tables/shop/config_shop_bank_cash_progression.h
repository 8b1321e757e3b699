#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigShopBankCashProgressionRecord {
    DESCRIBED_RECORD()
    int MaxMissionID = 0;  // from this mission on
    float Multiplier = 0;
};

// How packs of cash grow with the player's missions.
class ConfigShopBankCashProgression
    : public VAzaveziru::GConfigDataTable<ConfigShopBankCashProgressionRecord> {
public:
    // On the short-time event's own map they don't grow, unless that is forced.
    ConfigShopBankCashProgressionRecord* GetConfigById(int mission, bool forceCheck) const;
};

}  // namespace Orvale
