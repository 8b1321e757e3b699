#include "zombies/zombie_normal_new.h"

namespace Orvale {

DESCRIBE(ZombieNormalNew)

ZombieNormalNew::ZombieNormalNew() = default;
ZombieNormalNew::~ZombieNormalNew() = default;

}  // namespace Orvale
