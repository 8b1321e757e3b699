#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigMissionBeaconRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int Mission = 0;
    int HP = 0;
    int PositionId = 0;
    float Speed = 0;
    float ChargeTime = 0;
};

// The beacons to defend in a mission. No file comes with it.
class ConfigMissionBeacon : public VAzaveziru::GConfigDataTable<ConfigMissionBeaconRecord> {
public:
    std::vector<ConfigMissionBeaconRecord*> GetConfigByMission(int missionID) const;
    static std::vector<ConfigMissionBeaconRecord> CloneMission(
        const std::vector<ConfigMissionBeaconRecord*>& list);

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
