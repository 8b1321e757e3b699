#include "game/records/user_pass_data.h"

namespace Orvale {

DESCRIBE(UserPassData, seasonId, passTier, startTime, endTime, startTimeInTick, endTimeInTick)

}  // namespace Orvale
