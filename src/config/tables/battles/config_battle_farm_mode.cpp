#include "config/tables/battles/config_battle_farm_mode.h"

namespace Orvale {

DESCRIBE(ConfigBattleFarmModeRecord, id, battleInfoId, bossId, idPosition, bossPosition, playerPositionId,
         gamemoney)
CONFIG_TABLE(ConfigBattleFarmMode)

void ConfigBattleFarmMode::OnDataLoaded() { RebuildIndexField("id"); }

ConfigBattleFarmModeRecord* ConfigBattleFarmMode::GetRecordById(int id) const {
    return FindFirst([&](const auto& row) { return row.id == id; });
}

ConfigBattleFarmModeRecord* ConfigBattleFarmMode::GetRecordByBattleId(int battleInfoId) const {
    return FindFirst([&](const auto& row) { return row.battleInfoId == battleInfoId; });
}

// No slot holds this table, so it needs no CONFIG_TABLE.
DESCRIBE(ConfigMissionFarmModeRecord, id, battleInfoId, bossPosition, playerPositionId)

ConfigMissionFarmModeRecord* ConfigMissionFarmMode::GetConfigById(int id) const {
    return FindFirst([&](const auto& row) { return row.id == id; });
}

ConfigMissionFarmModeRecord* ConfigMissionFarmMode::GetConfigByBattleInfoId(int battleInfoId) const {
    return FindFirst([&](const auto& row) { return row.battleInfoId == battleInfoId; });
}

}  // namespace Orvale
