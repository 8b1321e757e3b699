#include "guns/parts/gun_trail_override.h"

#include "effects/eff_bullet_trail.h"

namespace Orvale {

DESCRIBE(GunTrailOverride, eff_BulletTrail)

}  // namespace Orvale
