#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// How often a kill is shown in slow motion, or by the kill-cam, which films the bullet's flight and shows an
// x-ray of the hit. A row is for the missions from MissionID to the next row's. Times are in seconds, and
// probabilities are from 0 to 1.
struct ConfigXraySlowmotionMissionRecord {
    DESCRIBED_RECORD()
    int MissionID = 0;
    float SlowmotionDelayTime = 0;         // the pause after a slow motion, before the next one can come
    float SlowmotionActiveRatio = 0;       // the probability that a streak of kills ends in slow motion
    int CanActiveXray = 0;                 // 0: no kill-cam in these missions
    float XrayFirstZombieActiveRatio = 0;  // the probability that a kill gets the battle's first kill-cam
    float XrayDelayTime = 0;               // the pause before the next kill-cam
    float XrayLastZombieDelayTime = 0;     // the pause before a kill-cam for the battle's last kill
    // If no kill had the kill-cam yet, the last kill of the battle gets it with this probability.
    float XrayLastZombieRatio = 0;
    float XrayIncreaseRatio = 0;  // if not 0, XrayFirstZombieActiveRatio doubles every ten seconds
};

// The rows are sorted by mission.
class ConfigXraySlowmotionMission : public VAzaveziru::GConfigDataTable<ConfigXraySlowmotionMissionRecord> {
public:
    // The row for this mission. Missions before the first row use the first row. Null if the table is empty.
    ConfigXraySlowmotionMissionRecord* GetConfigsById(int mission) const;
    // The first row.
    ConfigXraySlowmotionMissionRecord* GetDefaultConfig() const { return GetConfigsById(0); }

private:
    void OnDataLoaded() override { RebuildIndexField("MissionID"); }
};

}  // namespace Orvale
