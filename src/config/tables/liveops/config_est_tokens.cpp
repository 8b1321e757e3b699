#include "config/tables/liveops/config_est_tokens.h"

namespace Orvale {

DESCRIBE(HiddenObjectRecord, ID, MissionPacing, DelayStartBattle, DelayInBattle, LifeTime, WarningTime)
DESCRIBE(TokenDropRecord, ID, Min, Max, Rate)
DESCRIBE(TokenBoosterRecord, ID, BoostValue)
CONFIG_TABLE(ConfigESTHiddenObject)
CONFIG_TABLE(ConfigESTTokenDrop)
CONFIG_TABLE(ConfigESTTokenBooster)

}  // namespace Orvale
