#pragma once

#include <string>
#include <string_view>
#include "core/singleton_mono.h"
#include "game/records/user_daily_pass_data.h"
#include "game/records/user_raid_pass_data.h"

#include <functional>
#include "terms/event_id.h"

namespace Orvale {

// The season passes of the player.
class PassSystem : public SingletonMono<PassSystem> {
    DESCRIBED(SingletonMono)
public:
    UserDailyPassData& DailyPassData() { return dailyPassData; }
    UserRaidPassData& RaidPassData() { return raidPassData; }
    void SaveAllPassData() { dailyPassData.SaveDataPass(); }
    void HasPassEvent(EventID, const std::function<void()>& /*onSuccess*/,
                      const std::function<void()>& onFailure = {}) {
        if (onFailure) onFailure();
    }
    std::int64_t RemainTime_DailyPass() const { return 0; }  // ticks
    bool EventEnded(EventID pass) const {                    // a raid's season that never began is over
        return pass == EventID::BATTLEPASS_RAIDBOSS && raidPassData.seasonId == 0;
    }
    bool HasRunningRaidPass() const { return false; }  // none is sold yet
    std::int64_t RemainTime_RaidPass() const { return 0; }
    void SaveDataPass() {}  // there is nothing to keep yet

    // Skins of the daily pass, and the pack that offers them after their season. There are none yet.
    static bool IsCustomDailyPassSkin(std::string_view) { return false; }
    static bool IsOneOfDailyPassEndSeasonSkinPacks(std::string_view) { return false; }
    static std::string GetCurrentDailyPassEndSeasonSkinPackSKU() { return {}; }

private:
    UserDailyPassData dailyPassData;
    UserRaidPassData raidPassData;
};

}  // namespace Orvale
