#include "config/tables/battles/config_xray_slowmotion_mission.h"

namespace Orvale {

DESCRIBE(ConfigXraySlowmotionMissionRecord, MissionID, SlowmotionDelayTime, SlowmotionActiveRatio,
         CanActiveXray, XrayFirstZombieActiveRatio, XrayDelayTime, XrayLastZombieDelayTime,
         XrayLastZombieRatio, XrayIncreaseRatio)
CONFIG_TABLE(ConfigXraySlowmotionMission)

ConfigXraySlowmotionMissionRecord* ConfigXraySlowmotionMission::GetConfigsById(int mission) const {
    if (isEmpty()) return nullptr;
    auto* row = FindLast([&](const auto& row) { return row.MissionID <= mission; });
    return row ? row : records.front();
}

}  // namespace Orvale
