#include "zombies/zombie_normal_new.h"

namespace Orvale {

DESCRIBE(ZombieNormalNew)

}  // namespace Orvale
