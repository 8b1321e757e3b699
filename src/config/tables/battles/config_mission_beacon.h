#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// A beacon that the player has to defend in a mission. BeaconManager places the beacons, but no battle has
// any yet, because this table has no file.
struct ConfigMissionBeaconRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int Mission = 0;
    int HP = 0;            // not used: all beacons have the same health
    int PositionId = 0;    // the place of the beacon, an index into BeaconSpawnPoint::SpawnPoint
    float Speed = 0;       // not used
    float ChargeTime = 0;  // the seconds until the beacon is charged, which wins the battle
};

class ConfigMissionBeacon : public VAzaveziru::GConfigDataTable<ConfigMissionBeaconRecord> {
public:
    std::vector<ConfigMissionBeaconRecord*> GetConfigByMission(int missionID) const;
    static std::vector<ConfigMissionBeaconRecord> CloneMission(
        const std::vector<ConfigMissionBeaconRecord*>& list);

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
