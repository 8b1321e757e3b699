/*
 * Names the columns that fill a player avatar level row.
 */
#include "unused/config/tables/progress/config_player_avatar_level.h"

namespace Orvale {

DESCRIBE(PlayerAvatarLevelRecord, avatarId, level, descId, upgradeId)

}  // namespace Orvale
