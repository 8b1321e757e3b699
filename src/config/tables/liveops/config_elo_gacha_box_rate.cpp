/*
 * Gives the rarity rates for a level of the gacha box, and the highest level that the table knows.
 * Lookups go through the index over Level, except for levels beyond the table, which share the
 * last row.
 */
#include "config/tables/liveops/config_elo_gacha_box_rate.h"

#include <algorithm>

#include "core/build_info.h"
#include "engine/core/error.h"
#include "liveops/gacha_box/elo_gacha_box_controller.h"

namespace Orvale {

DESCRIBE(ConfigELOGachaBoxRateRecord, Level, LevelUpPoint, RateCommon, RateUncommon, RateRare, RateLegendary,
         RateMythic)
CONFIG_TABLE(ConfigELOGachaBoxRate)

void ConfigELOGachaBoxRate::OnDataLoaded() { RebuildIndexField("Level"); }

ConfigELOGachaBoxRateRecord* ConfigELOGachaBoxRate::GetConfigByLevel(int level) const {
    // The number of rows stands for the highest level, which needs levels from 1 on without gaps,
    // in ascending order. With 10 rows, level 12 gets the tenth row. An empty table goes to the
    // index instead, because back() needs at least one row.
    const bool isBeyond = !records.empty() && count() < level;
    ConfigELOGachaBoxRateRecord* row = isBeyond ? records.back() : FindRecordByIndex("Level", level);
    // "live" is the build for players, who can't cheat.
    const bool hasCheatedRates = ELOGachaBoxController::IsCheatRate() && BuildInfo::BuildFlavor != "live";
    if (row && hasCheatedRates) {
        const auto& rates = ELOGachaBoxController::CheatRateGachaBox();
        // The order is fixed: five rates, from Common to Mythic.
        row->RateCommon = rates[0];
        row->RateUncommon = rates[1];
        row->RateRare = rates[2];
        row->RateLegendary = rates[3];
        row->RateMythic = rates[4];
    }
    return row;
}

int ConfigELOGachaBoxRate::GetMaxLevel() const {
    // For an empty range max_element returns the end, which must not be dereferenced.
    if (records.empty()) throw engine::Error(GetName() + " has no levels");
    return (*std::ranges::max_element(records, {}, &ConfigELOGachaBoxRateRecord::Level))->Level;
}

}  // namespace Orvale
