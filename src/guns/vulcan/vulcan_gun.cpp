#include "guns/vulcan/vulcan_gun.h"

#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(VulcanGun)

void VulcanGun::ForcedSetZombieState(ZombieBase& zombie) {
    if (zombie.isImmune() || zombie.CCImmune() || zombie.IsBoss()) return;
    zombie.freezebyvulcan = true;
}

}  // namespace Orvale
