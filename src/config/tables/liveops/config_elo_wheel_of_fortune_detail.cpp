/*
 * Loads the slots of the Wheel of Fortune and works out which rewards are left, by comparing the
 * player's wins with the capacity of each slot.
 */
#include "config/tables/liveops/config_elo_wheel_of_fortune_detail.h"

#include <algorithm>

namespace Orvale {

DESCRIBE(ConfigELOWheelOfFortuneDetailRecord, ID, strType, Val, RewardAmount, Capacity, strRarity, IconScale)
CONFIG_TABLE(ConfigELOWheelOfFortuneDetail)

void ConfigELOWheelOfFortuneDetailRecord::ParseData() {
    Type = engine::ParseEnum<ItemType>(strType);
    Rarity = engine::ParseEnum<Orvale::Rarity>(strRarity);
}

void ConfigELOWheelOfFortuneDetail::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
}

std::vector<ConfigELOWheelOfFortuneDetailRecord*> ConfigELOWheelOfFortuneDetail::GetConfigRemainRewards(
    std::span<const int> spinHistory) const {
    std::vector<ConfigELOWheelOfFortuneDetailRecord*> remaining;
    // Wins and rewards are matched by position, not by ID. With the wins {1, 0} and the capacities
    // {1, 2, 5}, only the second reward remains: the first is used up, and the third has no count.
    for (std::size_t i = 0; i < std::min(spinHistory.size(), records.size()); ++i)
        if (spinHistory[i] < records[i]->Capacity) remaining.push_back(records[i]);
    return remaining;
}

}  // namespace Orvale
