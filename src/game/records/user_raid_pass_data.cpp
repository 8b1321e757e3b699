#include "game/records/user_raid_pass_data.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/log.h"
#include "engine/data/date_time.h"
#include "engine/math/numbers.h"
#include "game/server_config_manager.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/seasons_aside.h"
#include "net/messages/queryEventResponse.pb.h"
#include "terms/pass_premium_type.h"

namespace Orvale {

using engine::DateTime, engine::TimeSpan;

DESCRIBE(UserRaidPassData, nextSeasonPremium_Type, nextSeasonPremium_Season)

namespace {

constexpr EventID kRaid = EventID::BATTLEPASS_RAIDBOSS;
// Keeps seasons under this key of the settings store. The braces are those of the StoredJson, its StoredText
// and its StoredKey. Space::Normal means that the Outbreak (the short-time event) has no such key of its own.
constexpr SeasonsAside<UserRaidPassData> kRaidsAside{{{{"raid_pass_seasons_aside", Space::Normal}}}};

// The number of the season at the time `now`. Season 1 begins at `start`, and includes all earlier times.
// `period` is the length of a season and the pause after it.
int SeasonAt(std::int64_t now, std::int64_t start, std::int64_t period) {
    if (period <= 0) return 1;
    // The rounding to float makes each season begin a split second late, which does no harm.
    const auto seasons = static_cast<float>(static_cast<double>(now - start) / static_cast<double>(period));
    return std::max(engine::ToInt(std::ceil(seasons)), 1);
}

}  // namespace

void UserRaidPassData::CheckDataEvent(const QueryEventResponse& schedule) {
    const ServerConfigManager& clock = *ServerConfigManager::instance();
    if (!clock.HaveServerTime) return;
    done_CheckDataEvent = true;
    const auto start = DateTime::Parse(schedule.starttime()), end = DateTime::Parse(schedule.endtime());
    if (!start || start->Ticks() < 1)
        return engine::log::Error("Error TryParse " + std::string(engine::ToText(EventID{eventId})));
    const bool isSameCalendar = startTimeInTick == start->Ticks();
    startTimeInTick = start->Ticks();  // the start of season 1, whichever season it is now
    endTimeInTick = end ? end->Ticks() : 0;
    durationTime = schedule.durationdays();
    interValTime = schedule.intervaldays();
    const std::int64_t period = TimeSpan::FromDays(durationTime + interValTime).ticks;
    const int season = SeasonAt(clock.Now().Ticks(), startTimeInTick, period);
    if (season != seasonId) ChangeSeason(season, isSameCalendar);
    startSeasonGachaBoxLevel = std::max(startSeasonGachaBoxLevel, 1);  // 0 if the save has no such field
    SaveDataPass();
}

// If the player has already been in this season, and a wrong clock has ended it, his record of it comes back.
// Otherwise a new season begins. A pass that he has bought ahead counts from now on.
void UserRaidPassData::ChangeSeason(int season, bool isSameCalendar) {
    const bool isPaidAhead = nextSeasonPremium_Season == 0 || nextSeasonPremium_Season == season;
    int paid = 0;  // a PassPremiumType
    if (isPaidAhead) paid = std::exchange(nextSeasonPremium_Type, 0);
    const auto isDue = [season, start = startTimeInTick](const UserPassData& kept) {
        return kept.seasonId == season && kept.startTimeInTick == start;
    };
    if (!kRaidsAside.Return(*this, kRaid, isDue)) {
        // When the clock goes back, either season may be the true one, so the player keeps his pass in both.
        const bool wentBack = isSameCalendar && season < seasonId;
        if (wentBack) paid = std::max(paid, passPremium_Type);
        if (seasonId > 0) kRaidsAside.Put(*this, /*isCutShort=*/wentBack);
        BeginSeason(kRaid, season);
    }
    // If a kept season has come back, it has replaced the whole record, and this field became false.
    done_CheckDataEvent = true;
    if (paid > passPremium_Type) PassSystem::instance()->BuyPass(PassPremiumType{paid}, kRaid);
}

std::int64_t UserRaidPassData::SeasonEnd() const {
    const std::int64_t pause = TimeSpan::FromDays(interValTime).ticks;
    return startTimeInTick + std::max(seasonId, 1) * (TimeSpan::FromDays(durationTime).ticks + pause) - pause;
}

void UserRaidPassData::PayForNext(int premium) {
    const TimeSpan pause = TimeSpan::FromDays(interValTime);
    const TimeSpan period = TimeSpan::FromDays(durationTime) + pause;
    const std::int64_t now = ServerConfigManager::instance()->Now().Ticks();
    const bool hasCalendar = startTimeInTick >= 1;
    int next = 0;  // without a calendar, the pass counts for whichever season begins next
    // During a pause, `now` plus the length of a pause always lies in the next season.
    if (hasCalendar)
        next = std::max(SeasonAt(now + pause.ticks, startTimeInTick, period.ticks), seasonId + 1);
    // What was bought for another season is void.
    if (nextSeasonPremium_Season != 0 && nextSeasonPremium_Season != next) nextSeasonPremium_Type = 0;
    nextSeasonPremium_Season = next;
    nextSeasonPremium_Type = std::max(nextSeasonPremium_Type, premium);
}

void UserRaidPassData::IncreaseEXP(int exp) {
    if (PassSystem::instance()->RemainTime_RaidPass() >= 1) Climb(kRaid, exp);
}

void UserRaidPassData::SaveDataPass() const { PassSystem::instance()->SaveData(kRaid); }

}  // namespace Orvale
