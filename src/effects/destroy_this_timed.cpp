#include "effects/destroy_this_timed.h"

namespace Orvale {

DESCRIBE(DestroyThisTimed, spawnPool)

}  // namespace Orvale
