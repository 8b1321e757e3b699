/*
 * Registers the mark components; only the last two have fields to describe.
 */
#include "unused/battle/level/level_marks.h"

namespace Orvale {

DESCRIBE(StepSupport)
DESCRIBE(GunTrainManager)
DESCRIBE(GetPositionInfo)
DESCRIBE(GetPositionInfoRoute)
DESCRIBE(CrateSpawnPoint, SpawnPoint)
DESCRIBE(DynamicOBRandom, preFlix, path, count)

}  // namespace Orvale
