/*
 * Loads the rates of both wheels with shared code and looks them up by rarity, which ParseData has
 * to fill first.
 */
#include "config/tables/liveops/config_elo_wheel_rate.h"

namespace Orvale {

DESCRIBE(ConfigELOWheelRateRecord, ID, strRarity, InitRate)
CONFIG_TABLE(ConfigELOLuckyWheelRate)
CONFIG_TABLE(ConfigELOWheelOfFortuneRate)

void ConfigELOWheelRate::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
}

float ConfigELOWheelRate::GetInitRate(Rarity rarity) const {
    // If several rows have the same rarity, the first one counts.
    const auto* found = FindFirst([&](const auto& row) { return row.Rarity == rarity; });
    return found ? found->InitRate : 0;
}

}  // namespace Orvale
