#include "core/stuck_report.h"

namespace Orvale {

DESCRIBE(ZombieStuckInfo, ID, Index, Name, Position, StuckInfo)
DESCRIBE(BattleStuckInfo, MissionID, Zombies)
DESCRIBE(StuckReport, Battles)

}  // namespace Orvale
