#include "zombies/gear/zombie_equipment_new.h"

namespace Orvale {

DESCRIBE(ZombieEquipmentNew, zombieNormalNew)

}  // namespace Orvale
