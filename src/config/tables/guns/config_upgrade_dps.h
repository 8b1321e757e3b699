#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// One level of the player's guns. They all share it.
struct UpgradeDPSRecord {
    DESCRIBED_RECORD()
    int level = 0;
    double dps = 0;  // the damage per second at this level
    int price = 0;   // of reaching it, in cash
};

class ConfigUpgradeDPS : public VAzaveziru::GConfigDataTable<UpgradeDPSRecord> {
public:
    UpgradeDPSRecord* GetConfigByLevel(int level) const { return FindRecordByIndex("level", level); }

private:
    void OnDataLoaded() override { RebuildIndexField("level"); }
};

}  // namespace Orvale
