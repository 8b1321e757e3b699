#include "game/records/user_daily_pass_data.h"

namespace Orvale {

DESCRIBE(UserDailyPassData)

}  // namespace Orvale
