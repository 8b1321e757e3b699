#pragma once

#include "core/singleton_mono.h"
#include "game/records/user_daily_pass_data.h"
#include "game/records/user_raid_pass_data.h"
#include <string>
#include <string_view>

namespace Orvale {

// The season passes of the player.
class PassSystem : public SingletonMono<PassSystem> {
    DESCRIBED(SingletonMono)
public:
    UserDailyPassData& DailyPassData() { return dailyPassData; }
    UserRaidPassData& RaidPassData() { return raidPassData; }
    bool HasRunningRaidPass() const { return false; }  // none is sold yet

    // Skins of the daily pass, and the pack that offers them after their season. There are none yet.
    static bool IsCustomDailyPassSkin(std::string_view) { return false; }
    static bool IsOneOfDailyPassEndSeasonSkinPacks(std::string_view) { return false; }
    static std::string GetCurrentDailyPassEndSeasonSkinPackSKU() { return {}; }

private:
    UserDailyPassData dailyPassData;
    UserRaidPassData raidPassData;
};

}  // namespace Orvale
