#pragma once

#include <string>

#include "config/config_data_table.h"

namespace Orvale {

// How the shop once celebrated the upgrade of a gun: with some smoke and a final effect. Nothing reads this
// table any more.
struct ConfigWeaponUpgradeEffectRecord {
    DESCRIBED_RECORD()
    int idItem = 0;  // a GUNID
    std::string picName;
    float timeprocess = 0;  // how long the upgrade takes, in seconds
    int finaleffectx = 0, finaleffecty = 0;
    int finaleffectscalex = 0, finaleffectscaley = 0, finaleffectscalez = 0;
    int smokeeffectx = 0, smokeeffecty = 0;
    int smokeeffectscalex = 0, smokeeffectscaley = 0, smokeeffectscalez = 0;
};

class ConfigWeaponUpgradeEffect : public VAzaveziru::GConfigDataTable<ConfigWeaponUpgradeEffectRecord> {
public:
    ConfigWeaponUpgradeEffectRecord* GetConfigByID(int itemid) const {
        return FindRecordByIndex("idItem", itemid);
    }

private:
    void OnDataLoaded() override { RebuildIndexField("idItem"); }
};

}  // namespace Orvale
