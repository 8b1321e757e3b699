#include "zombies/gear/equipment.h"

namespace Orvale {

DESCRIBE(Equipment)

}  // namespace Orvale
