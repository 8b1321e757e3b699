#pragma once

#include "core/singleton_mono.h"
#include "game/records/user_daily_pass_data.h"
#include "game/records/user_raid_pass_data.h"

namespace Orvale {

// The season passes of the player.
class PassSystem : public SingletonMono<PassSystem> {
    DESCRIBED(SingletonMono)
public:
    UserDailyPassData& DailyPassData() { return dailyPassData; }
    UserRaidPassData& RaidPassData() { return raidPassData; }
    bool HasRunningRaidPass() const { return false; }  // none is sold yet

private:
    UserDailyPassData dailyPassData;
    UserRaidPassData raidPassData;
};

}  // namespace Orvale
