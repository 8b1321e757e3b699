#include "config/tables/screens/config_icon_on_map_ui.h"

namespace Orvale {

DESCRIBE(IconOnMapUIConfig, iconID, funcAction, type, iconName, missionUnlock)
CONFIG_TABLE(ConfigIconOnMapUI)

void ConfigIconOnMapUI::OnDataLoaded() { RebuildIndexField("iconID"); }

int ConfigIconOnMapUI::GetMissionUnlockByFunctionName(std::string_view funcName) const {
    const auto* icon = FindFirst([&](const auto& row) { return row.funcAction == funcName; });
    return icon ? icon->missionUnlock : -1;
}

std::uint8_t ConfigIconOnMapUI::GetRandomID(std::string_view type) const {
    const auto* icon = FindFirst([&](const auto& row) { return row.type == type; });
    return icon ? icon->iconID : 0;
}

}  // namespace Orvale
