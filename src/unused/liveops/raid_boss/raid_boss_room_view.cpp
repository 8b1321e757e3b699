/*
 * Registers the room view of the raid, whose methods are all empty.
 */
#include "unused/liveops/raid_boss/raid_boss_room_view.h"

namespace Orvale {

DESCRIBE(RaidBossRoomView)

}  // namespace Orvale
