#include "game/records/user_raid_pass_data.h"

namespace Orvale {

DESCRIBE(UserRaidPassData)

}  // namespace Orvale
