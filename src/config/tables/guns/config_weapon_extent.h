#pragma once

#include <string>

#include "config/config_data_table.h"

namespace Orvale {

// The wounds that the shots of a gun leave. "Extent" in the names of this table has no meaning.
struct ConfigWeaponExtentRecord {
    DESCRIBED_RECORD()
    int idItem = 0;  // a GUNID
    std::string gunName;
    // What happens to parts of an enemy's body. 0: nothing, 1: they are cut off, 2: cut off or burst, 3: they
    // burst, 4: they burn.
    int dismembermentType = 0;
    float bulletSize = 0;  // metres across the hole that a shot leaves in a chest; no hole up to 0.01
    // How much health the chest must have lost before a shot leaves a hole there: 0.3 is 30 per cent.
    float HPTrigger = 0;
    int canUseXray = 0;  // 1: some kills are shown in slow motion, as an x-ray through the body
};

class ConfigWeaponExtent : public VAzaveziru::GConfigDataTable<ConfigWeaponExtentRecord> {
public:
    ConfigWeaponExtentRecord* GetConfigById(int idItem) const { return FindRecordByIndex("idItem", idItem); }

private:
    void OnDataLoaded() override { RebuildIndexField("idItem"); }
};

}  // namespace Orvale
