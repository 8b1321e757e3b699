#include "battle/level/obj_tube.h"

namespace Orvale {

DESCRIBE(ObjTube)

}  // namespace Orvale
