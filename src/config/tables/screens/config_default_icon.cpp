#include "config/tables/screens/config_default_icon.h"

namespace Orvale {

DESCRIBE(DefaultIconConfig, id, iconID, nameMapID, idPosition, IncludeEST)
DESCRIBE(BossOnMapByLevelConfig, level, levelPlayer, battleInfoID)
CONFIG_TABLE(ConfigDefaultIcon)

void ConfigDefaultIcon::OnDataLoaded() { RebuildIndexField("id"); }
void ConfigBossOnMapByLevel::OnDataLoaded() { RebuildIndexField("level"); }

}  // namespace Orvale
