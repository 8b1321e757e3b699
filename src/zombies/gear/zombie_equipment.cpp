#include "zombies/gear/zombie_equipment.h"

namespace Orvale {

DESCRIBE(ZombieEquipment)

}  // namespace Orvale
