/*
 * Finds a mission's first row of the wanted reward type, or of either type when none is given.
 * Loading works out the types beforehand.
 */
#include "unused/config/tables/rewards/config_reward_end_mission.h"

namespace Orvale {

DESCRIBE(ConfigRewardEndMissionRecord, Mission, Coefficient, iType)

void ConfigRewardEndMission::OnDataLoaded() { ParseRecords(); }

ConfigRewardEndMissionRecord* ConfigRewardEndMission::GetConfigByMission(
    int mission, std::optional<EndMissionRewardType> rewardType) const {
    return FindFirst(
        [&](const auto& row) { return row.Mission == mission && (!rewardType || row.Type == *rewardType); });
}

}  // namespace Orvale
