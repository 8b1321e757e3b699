/*
 * Names the columns of both supply station tables and gathers the rows with a given id from each.
 * The id marks a group, so the result is a list.
 */
#include "unused/config/tables/rewards/config_supply_station_rewards.h"

namespace Orvale {

DESCRIBE(SupplyStaionRewardRecord, id, item, min, max, rate)
DESCRIBE(SupplyStaionRewardLoopRecord, id, item, rollfrom, rollto, min, max)

std::vector<SupplyStaionRewardRecord*> ConfigSupplyStationRewards::GetRecordsById(int id) const {
    return FindAll([&](const auto& reward) { return reward.id == id; });
}

std::vector<SupplyStaionRewardLoopRecord*> ConfigSupplyStationRewardsLoop::GetRecordsById(int id) const {
    return FindAll([&](const auto& reward) { return reward.id == id; });
}

}  // namespace Orvale
