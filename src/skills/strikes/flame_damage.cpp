#include "skills/strikes/flame_damage.h"

namespace Orvale {

DESCRIBE(FlameDamage)

}  // namespace Orvale
