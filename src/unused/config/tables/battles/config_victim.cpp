/*
 * Ties the fields of the victim records to their tables' columns.
 */
#include "unused/config/tables/battles/config_victim.h"

namespace Orvale {

DESCRIBE(ConfigVictimRecord, Id, Name, HP, Radius)
DESCRIBE(ConfigVictimOnMapRecord, Id, VictimId, MissionId, PosX, PosY, PosZ, HPBias)

}  // namespace Orvale
