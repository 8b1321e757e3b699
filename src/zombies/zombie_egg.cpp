#include "zombies/zombie_egg.h"

namespace Orvale {

DESCRIBE(ZombieEgg)

}  // namespace Orvale
