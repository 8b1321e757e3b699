#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(ZombieBase, headPart, bodyPart, listParts)

}  // namespace Orvale
