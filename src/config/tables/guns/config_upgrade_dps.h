#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// A gun level. All guns of the player share one level.
struct UpgradeDPSRecord {
    DESCRIBED_RECORD()
    int level = 0;
    double dps = 0;  // the damage that any gun does in a second at this level
    int price = 0;   // the cash for which the player reaches this level
};

class ConfigUpgradeDPS : public VAzaveziru::GConfigDataTable<UpgradeDPSRecord> {
public:
    UpgradeDPSRecord* GetConfigByLevel(int level) const { return FindRecordByIndex("level", level); }

private:
    void OnDataLoaded() override { RebuildIndexField("level"); }
};

}  // namespace Orvale
