/*
 * Finds side missions by id through the index built on loading, or by battle through a search of
 * the rows.
 */
#include "unused/config/tables/battles/config_side_mission.h"

namespace Orvale {

DESCRIBE(ConfigSideMissionRecord, id, battleInfoId)

void ConfigSideMission::OnDataLoaded() { RebuildIndexField("id"); }

// This column has no index, so the first row that matches is taken.
ConfigSideMissionRecord* ConfigSideMission::GetRecordByBattleInfoId(int battleInfoId) const {
    return FindFirst([&](const auto& row) { return row.battleInfoId == battleInfoId; });
}

ConfigSideMissionRecord* ConfigSideMission::GetConfigById(int id) const {
    return FindRecordByIndex("id", id);
}

DESCRIBE(ConfigSideMissionGunScaleRecord, id, idItem, index, name, rewardScale, biasHP)

void ConfigSideMissionGunScale::OnDataLoaded() { RebuildIndexField("id"); }

}  // namespace Orvale
