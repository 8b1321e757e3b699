#include "battle/level/target_object.h"

namespace Orvale {

DESCRIBE(TargetObject, startfrom)

}  // namespace Orvale
