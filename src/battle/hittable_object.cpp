#include "battle/hittable_object.h"

namespace Orvale {

DESCRIBE(HittableObject)

}  // namespace Orvale
