#include "skills/flame.h"

namespace Orvale {

DESCRIBE(Flame)

}  // namespace Orvale
