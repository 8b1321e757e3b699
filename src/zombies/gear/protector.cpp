#include "zombies/gear/protector.h"

namespace Orvale {

DESCRIBE(Protector)

}  // namespace Orvale
