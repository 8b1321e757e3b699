#include "zombies/zombie_part_detect_on_hit.h"

namespace Orvale {

DESCRIBE(ZombiePartDetectOnHit)

}  // namespace Orvale
