#include "battle/level/teleport_blocker.h"

namespace Orvale {

DESCRIBE(TeleportBlocker)

}  // namespace Orvale
