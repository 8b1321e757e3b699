#include "config/tables/battles/config_player_position.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

DESCRIBE(ConfigPlayerPositionRecord, PlayerPosId, SceneId, PosIndex, PosX, PosY, PosZ, RotateMinX, RotateMaxX,
         RotateMinY, RotateMaxY, PlayerY, SwitchL, SwitchM, SwitchR, LightRot)
CONFIG_TABLE(ConfigPlayerPosition)

std::pair<bool, engine::Vec3> ConfigPlayerPositionRecord::GetModifiedLightRot() const {
    const std::vector<std::string> parts = engine::Split(LightRot, ";");
    if (parts.size() != 3) return {false, {}};
    // A part that is no number counts as 0.
    const auto angle = [&](int i) { return engine::ParseReal(parts[i]).value_or(0); };
    return {true, {angle(0), angle(1), angle(2)}};
}

void ConfigPlayerPosition::OnDataLoaded() { RebuildIndexField("PlayerPosId"); }

ConfigPlayerPositionRecord* ConfigPlayerPosition::GetConfigBySceneId(int sceneid, int pos) const {
    return FindFirst([&](const auto& row) { return row.SceneId == sceneid && row.PosIndex == pos; });
}

ConfigPlayerPosition::Rows ConfigPlayerPosition::GetConfigBySceneId(int sceneid) const {
    return FindAll([&](const auto& row) { return row.SceneId == sceneid; });
}

ConfigPlayerPositionRecord* ConfigPlayerPosition::GetConfigPlayerPosRecordById(int id) const {
    return FindRecordByIndex("PlayerPosId", id);
}

ConfigPlayerPositionRecord* ConfigPlayerPosition::GetConfigPosRecordById(int id) const {
    return FindFirst([&](const auto& row) { return row.PlayerPosId == id; });
}

ConfigPlayerPosition::Rows ConfigPlayerPosition::GetConfigBySceneIds(std::span<const int> sceneIds) const {
    Rows rows;
    for (ConfigPlayerPositionRecord* row : records) {
        const auto copies = std::ranges::count(sceneIds, row->SceneId);
        rows.insert(rows.end(), copies, row);
    }
    return rows;
}

ConfigPlayerPositionRecord* ConfigPlayerPosition::GetConfigBySceneIds(std::span<const int> sceneIds,
                                                                      int id) const {
    return FindFirst(
        [&](const auto& row) { return row.PlayerPosId == id && IsOneOf(row.SceneId, sceneIds); });
}

}  // namespace Orvale
