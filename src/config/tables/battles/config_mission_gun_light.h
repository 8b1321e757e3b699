#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// How strongly the gun in the player's hands is lit in a battle.
struct MissionGunLight {
    DESCRIBED_RECORD()
    int battleInfoID = 0;
    float lightIntensity = 0;
};

class ConfigMissionGunLight : public VAzaveziru::GConfigDataTable<MissionGunLight> {
public:
    MissionGunLight* GetConfigsById(int id) const {
        return FindFirst([&](const MissionGunLight& light) { return light.battleInfoID == id; });
    }
    MissionGunLight* GetDefaultConfig() const { return GetConfigsById(0); }

    using GConfigDataTable::RebuildIndexField;
    void RebuildIndexField() { RebuildIndexField("battleInfoID"); }

private:
    void OnDataLoaded() override { RebuildIndexField(); }
};

}  // namespace Orvale
