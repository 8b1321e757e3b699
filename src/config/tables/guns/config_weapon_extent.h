#pragma once

#include <string>

#include "config/config_data_table.h"

namespace Orvale {

// What the shots of a gun do to a body.
struct ConfigWeaponExtentRecord {
    DESCRIBED_RECORD()
    int idItem = 0;
    std::string gunName;
    int dismembermentType = 0;  // 0 none, 1 cut, 2 cut and burst, 3 burst, 4 burn
    float bulletSize = 0;       // of the wound it leaves; 0.01 or less leaves none
    float HPTrigger = 0;        // the share of a part's health that must be gone before there are wounds
    int canUseXray = 0;         // above 0: a kill can be shown in slow motion, through the body
};

class ConfigWeaponExtent : public VAzaveziru::GConfigDataTable<ConfigWeaponExtentRecord> {
public:
    ConfigWeaponExtentRecord* GetConfigById(int idItem) const { return FindRecordByIndex("idItem", idItem); }

private:
    void OnDataLoaded() override { RebuildIndexField("idItem"); }
};

}  // namespace Orvale
