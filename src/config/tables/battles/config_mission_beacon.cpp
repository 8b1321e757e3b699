#include "config/tables/battles/config_mission_beacon.h"

#include "game/helpers/c_debug.h"

namespace Orvale {

// No slot holds this table, so it needs no CONFIG_TABLE.
// An empty cell counts as the text beside its field.
DESCRIBE(ConfigMissionBeaconRecord, ID, (Mission, "0"), (HP, "0"), (PositionId, "0"), (Speed, "0"),
         (ChargeTime, "0"))

void ConfigMissionBeacon::OnDataLoaded() { RebuildIndexField("ID"); }

std::vector<ConfigMissionBeaconRecord*> ConfigMissionBeacon::GetConfigByMission(int missionID) const {
    CDebug::Log("ConfigMission::GetConfigByMission");  // the name of a similar function, and not of this one
    return FindAll([&](const auto& row) { return row.Mission == missionID; });
}

std::vector<ConfigMissionBeaconRecord> ConfigMissionBeacon::CloneMission(
    const std::vector<ConfigMissionBeaconRecord*>& list) {
    std::vector<ConfigMissionBeaconRecord> copies;
    for (const ConfigMissionBeaconRecord* row : list) copies.push_back(*row);
    return copies;
}

}  // namespace Orvale
