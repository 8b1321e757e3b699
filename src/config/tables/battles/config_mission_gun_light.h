#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// The strength of the light that shines on the player's gun in a battle.
struct MissionGunLight {
    DESCRIBED_RECORD()
    int battleInfoID = 0;  // 0 for all battles without a row of their own
    float lightIntensity = 0;
};

class ConfigMissionGunLight : public VAzaveziru::GConfigDataTable<MissionGunLight> {
public:
    // The row of a battle. Null if the battle has no row of its own: GetDefaultConfig is for this case.
    MissionGunLight* GetConfigsById(int id) const {
        return FindFirst([&](const MissionGunLight& light) { return light.battleInfoID == id; });
    }
    MissionGunLight* GetDefaultConfig() const { return GetConfigsById(0); }

    using GConfigDataTable::RebuildIndexField;  // would otherwise be hidden by the function below
    void RebuildIndexField() { RebuildIndexField("battleInfoID"); }

private:
    void OnDataLoaded() override { RebuildIndexField(); }
};

}  // namespace Orvale
