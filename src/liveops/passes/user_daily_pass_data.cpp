#include "liveops/passes/user_daily_pass_data.h"

namespace Orvale {

DESCRIBE(UserDailyPassData, seasonId, passTier)

}  // namespace Orvale
