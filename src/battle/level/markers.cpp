#include "battle/level/markers.h"

namespace Orvale {

DESCRIBE(EggSpawnPoint, SpawnPoint)
DESCRIBE(InitPosZombie, pos)
DESCRIBE(JumpPos, nextpos, prevertpos)
DESCRIBE(ZombieQueenMovePoint, pointType)

}  // namespace Orvale
