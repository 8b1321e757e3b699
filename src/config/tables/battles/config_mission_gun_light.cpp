#include "config/tables/battles/config_mission_gun_light.h"

namespace Orvale {

DESCRIBE(MissionGunLight, battleInfoID, lightIntensity)
CONFIG_TABLE(ConfigMissionGunLight)

}  // namespace Orvale
