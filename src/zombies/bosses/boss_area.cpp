#include "zombies/bosses/boss_area.h"

namespace Orvale {

DESCRIBE(BossArea)

}  // namespace Orvale
