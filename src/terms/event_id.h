#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The kinds of events that last for some days: passes, the Outbreak (EVENT_SHORT_TIME) and other live events.
DESCRIBED_ENUM(EventID, int, NONE = 0, BATTLEPASS_RAIDBOSS = 1, BATTLEPASS_DAILY = 2, BATTLEPASS_EXTREME = 3,
               EVENT_SHORT_TIME = 4, EVENT_LUCKY_WHEEL = 5, EVENT_STEP_UP_PURCHASE = 6,
               EVENT_WHEEL_OF_FORTUNE = 7, EVENT_GACHA_BOX = 8, EVENT_EXCHANGE_SPIN = 9)

}  // namespace Orvale
