#include "battle/props/dynamic_object.h"

namespace Orvale {

DESCRIBE(DynamicObject, AnimationRef, objectAnimType, Hp, CanShoot, count, SetHP)

}  // namespace Orvale
