#include "config/tables/rewards/config_daily_bonus.h"

namespace Orvale {

DESCRIBE(DailyBonusConfig, day, type, icon, num)
CONFIG_TABLE(ConfigDailyBonus)

void ConfigDailyBonus::OnDataLoaded() { RebuildIndexField("day"); }

}  // namespace Orvale
