#include "config/tables/battles/config_level_info.h"

namespace Orvale {

DESCRIBE(ConfigLevelInfoRecord, Mission, PlayerPosition, PlayerEulerAngle, RotateMinMaxX, RotateMinMaxY,
         SceneId, ExtentData)
CONFIG_TABLE(ConfigLevelInfo)

}  // namespace Orvale
