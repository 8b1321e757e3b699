#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigShopBankCashProgressionRecord {
    DESCRIBED_RECORD()
    int MaxMissionID = 0;  // despite its name, the row counts from this mission on
    float Multiplier = 0;  // the factor for the cash in a pack
};

// Later missions pay more cash. Packs of cash therefore contain more for players who have won more missions.
class ConfigShopBankCashProgression
    : public VAzaveziru::GConfigDataTable<ConfigShopBankCashProgressionRecord> {
public:
    // During the Outbreak event, `mission` is ignored and the first row counts, because the event has
    // missions of its own. With `forceCheck`, `mission` counts even during this event.
    ConfigShopBankCashProgressionRecord* GetConfigById(int mission, bool forceCheck) const;
};

}  // namespace Orvale
