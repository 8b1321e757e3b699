#include "config/tables/guns/config_static_bow_level.h"

namespace Orvale {

DESCRIBE(StaticBowLevelRecord, level, shockZombieLimit, shockZombieRadius, shockZombieDuration,
         damageMultiplier, canCharge, instaKill, bonusCharge, controlArrow)
DESCRIBE(StaticBowSceneCameraFollowRecord, sceneId, cameraCanFollowArrow)
CONFIG_TABLE(ConfigStaticBowLevel)
CONFIG_TABLE(ConfigStaticBowSceneCameraFollow)

}  // namespace Orvale
