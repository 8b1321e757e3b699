/*
 * Describes the rocket component, which holds nothing but its public orders.
 */
#include "skills/strikes/rocket_launcher_bullet.h"

namespace Orvale {

DESCRIBE(RocketLauncherBullet)

}  // namespace Orvale
