#include "battle/scenery/hitable_glass.h"

namespace Orvale {

DESCRIBE(HitableGlass)

}  // namespace Orvale
