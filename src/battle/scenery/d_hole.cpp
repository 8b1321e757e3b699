#include "battle/scenery/d_hole.h"

namespace Orvale {

DESCRIBE(DHole, holeType)

}  // namespace Orvale
