#pragma once

#include "core/singleton_mono.h"
#include "liveops/passes/user_daily_pass_data.h"

namespace Orvale {

// The season passes of the player.
class PassSystem : public SingletonMono<PassSystem> {
    DESCRIBED(SingletonMono)
public:
    UserDailyPassData& DailyPassData() { return dailyPassData; }

private:
    UserDailyPassData dailyPassData;
};

}  // namespace Orvale
