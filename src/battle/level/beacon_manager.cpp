#include "battle/level/beacon_manager.h"

namespace Orvale {

DESCRIBE(BeaconManager)

}  // namespace Orvale
