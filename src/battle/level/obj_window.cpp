#include "battle/level/obj_window.h"

namespace Orvale {

DESCRIBE(ObjWindow)

}  // namespace Orvale
