#include "liveops/short_time/event_short_time_battle_controller.h"

namespace Orvale {

DESCRIBE(EventShortTimeBattleController)

}  // namespace Orvale
