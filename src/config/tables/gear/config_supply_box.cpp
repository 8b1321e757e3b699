/*
 * Turns the booster type's text in each row into an enum value, and finds rows by that value. A
 * level is a position among the rows of one type, so the order of the rows decides which level a
 * row is.
 */
#include "config/tables/gear/config_supply_box.h"

#include <algorithm>

#include "config/exact_name.h"
#include "engine/core/error.h"

namespace Orvale {

DESCRIBE(ConfigSupplyBoxRecord, strBoosterType, Value, BoosterNum, UpgradePoints, MaxPerDay, Duration)
CONFIG_TABLE(ConfigSupplyBox)

// Capital letters matter for ExactName, unlike for engine::ParseEnum.
void ConfigSupplyBoxRecord::ParseData() { BoosterType = ExactName<Orvale::BoosterType>(strBoosterType); }

std::vector<ConfigSupplyBoxRecord*> ConfigSupplyBox::GetConfigByBoosterType(BoosterType boosterType) const {
    return FindAll([&](const auto& level) { return level.BoosterType == boosterType; });
}

ConfigSupplyBoxRecord* ConfigSupplyBox::GetConfigByBoosterType(BoosterType boosterType, int lv) const {
    const auto levels = GetConfigByBoosterType(boosterType);
    if (lv < 1 || levels.empty()) throw engine::Error("no level " + std::to_string(lv) + " of this booster");
    // With three levels, `lv` 2 gives index 1, and `lv` 7 gives index 2.
    const std::size_t level = std::min<std::size_t>(lv, levels.size());  // levels count from 1
    return levels[level - 1];
}

}  // namespace Orvale
