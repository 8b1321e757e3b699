#include "zombies/gear/equipment_new.h"

namespace Orvale {

DESCRIBE(EquipmentNew, zombieEquipmentNew)

}  // namespace Orvale
