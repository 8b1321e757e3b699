#include "liveops/raid_boss/unused/raid_boss_room_view.h"

namespace Orvale {

DESCRIBE(RaidBossRoomView)

}  // namespace Orvale
