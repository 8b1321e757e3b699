#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// How often kills are shown in slow motion or as an x-ray, from a mission on. Times are in seconds.
struct ConfigXraySlowmotionMissionRecord {
    DESCRIBED_RECORD()
    int MissionID = 0;
    float SlowmotionDelayTime = 0;
    float SlowmotionActiveRatio = 0;
    int CanActiveXray = 0;
    float XrayFirstZombieActiveRatio = 0;
    float XrayDelayTime = 0;
    float XrayLastZombieDelayTime = 0;
    float XrayLastZombieRatio = 0;
    float XrayIncreaseRatio = 0;
};

// Sorted by mission.
class ConfigXraySlowmotionMission : public VAzaveziru::GConfigDataTable<ConfigXraySlowmotionMissionRecord> {
public:
    // The last row that begins by this mission. Missions before the first row have that row, too.
    ConfigXraySlowmotionMissionRecord* GetConfigsById(int mission) const;
    ConfigXraySlowmotionMissionRecord* GetDefaultConfig() const { return GetConfigsById(0); }

private:
    void OnDataLoaded() override { RebuildIndexField("MissionID"); }
};

}  // namespace Orvale
