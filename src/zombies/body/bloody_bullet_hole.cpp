#include "zombies/body/bloody_bullet_hole.h"

namespace Orvale {

DESCRIBE(BloodyBulletHole)

}  // namespace Orvale
