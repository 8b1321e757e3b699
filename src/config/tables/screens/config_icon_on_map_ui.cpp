#include "config/tables/screens/config_icon_on_map_ui.h"

namespace Orvale {

DESCRIBE(IconOnMapUIConfig, iconID, funcAction, type, iconName, missionUnlock)
CONFIG_TABLE(ConfigIconOnMapUI)

void ConfigIconOnMapUI::OnDataLoaded() { RebuildIndexField("iconID"); }

// Callers compare the result with the player's highest mission. So -1, for a feature without a row, means
// that the feature is open for everybody.
int ConfigIconOnMapUI::GetMissionUnlockByFunctionName(std::string_view funcName) const {
    const auto* icon = FindFirst([&](const auto& row) { return row.funcAction == funcName; });
    return icon ? icon->missionUnlock : -1;
}

// Despite its name, this always returns the first icon of the type.
std::uint8_t ConfigIconOnMapUI::GetRandomID(std::string_view type) const {
    const auto* icon = FindFirst([&](const auto& row) { return row.type == type; });
    return icon ? icon->iconID : 0;
}

}  // namespace Orvale
