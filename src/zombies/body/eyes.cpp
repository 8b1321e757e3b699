#include "zombies/body/eyes.h"

namespace Orvale {

DESCRIBE(Eyes)

}  // namespace Orvale
