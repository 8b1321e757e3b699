#include "battle/scenery/control_dynamic_object.h"

namespace Orvale {

DESCRIBE(ControlDynamicObject)

}  // namespace Orvale
