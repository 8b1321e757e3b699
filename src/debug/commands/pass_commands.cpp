// Commands for the passes: their seasons, the experience that the player collects in them, and the dates of
// the raid pass, which the server keeps. During a season, a pass pays rewards for experience. The quest pass
// is called "daily pass" in the code.
#include <algorithm>
#include <cmath>

#include "debug/cheats/fast_play.h"
#include "debug/commands/command.h"
#include "engine/core/error.h"
#include "engine/data/date_time.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/server_config_manager.h"
#include "liveops/passes/pass_system.h"
#include "net/game_server_commands.h"
#include "net/messages/command.pb.h"
#include "net/messages/queryEventResponse.pb.h"
#include "net/messages/setConfigResponse.pb.h"

namespace Orvale::Commands {

using engine::DateTime, engine::Format, engine::TimeSpan;

namespace {

// The key under which the settings store keeps by how many ticks -qpass_remain has moved the season's end.
constexpr auto kMovedEnd = PassSystem::PREF_CHEAT_DP_ADDITIONAL_REMAINING_TIME;
constexpr auto kNotBegun = "Daily pass not inited", kWrongFormat = "Wrong format !!! ";

PassSystem& SeasonPasses() { return *PassSystem::instance(); }
double DaysOf(std::int64_t ticks) { return TimeSpan{ticks}.TotalDays(); }

Answer GainQuestExp(const Line& line) {
    SeasonPasses().DailyPassData().IncreaseEXP(line.Int());
    return Format("Add EXP QuestPass: {0}", line.Int());
}

Answer GainRaidExp(const Line& line) {
    SeasonPasses().RaidPassData().IncreaseEXP(line.Int());
    SeasonPasses().SaveData(EventID::BATTLEPASS_RAIDBOSS);
    return Format("Add EXP RaidPass: {0}", line.Int());
}

Answer ResetQuestPass(const Line&) {
    SeasonPasses().SetDailyPassData({});
    return {};
}

Answer ResetRaidPass(const Line&) {
    SeasonPasses().SetRaidPassData({});
    return {};
}

// ---- The quest pass's season

// Moves the end of the present season, and returns by how many ticks.
std::int64_t EndQuestSeasonIn(int seconds) {
    if (!ServerConfigManager::instance()->HaveServerTime) throw engine::Error("the server's time is unknown");
    const std::int64_t shift = seconds * TimeSpan::kSecond - SeasonPasses().RemainTime_DailyPass();
    SeasonPasses().DailyPassData().endTimeInTick += shift;
    return shift;
}

// The season ends in so many seconds. A number below 1 moves the end back to its old place.
Answer SetQuestSeconds(const Line& line) {
    UserDailyPassData& pass = SeasonPasses().DailyPassData();
    if (line.Int() < 1) {
        pass.endTimeInTick -=
            engine::ParseInt<std::int64_t>(engine::SettingsStore::GetText(kMovedEnd)).value_or(0);
        pass.SaveDataPass();
        engine::SettingsStore::Delete(kMovedEnd);
        return "Turn off cheat daily pass remaining time";
    }
    if (pass.startTimeInTick == 0) return kNotBegun;
    engine::SettingsStore::SetText(kMovedEnd, std::to_string(EndQuestSeasonIn(line.Int())));
    pass.SaveDataPass();
    return Format("Cheat daily pass remaining time: {0} second", line.Int());
}

// "-qpass_season 5" begins season 5. For this, the present season becomes season 4 and ends in a second. The
// game then begins the next season by itself.
Answer JumpToQuestSeason(const Line& line) {
    UserDailyPassData& pass = SeasonPasses().DailyPassData();
    if (pass.startTimeInTick == 0) return kNotBegun;
    if (pass.seasonId >= line.Int()) return "Only cheat future season";
    pass.seasonId = line.Int() - 1;
    EndQuestSeasonIn(/*seconds=*/1);
    return Format("Cheat daily pass season {0}", line.Int());
}

// ---- The raid pass's calendar

// Lists the dates of the raid pass as the game knows them, while LogRaidCalendar asks the server.
// `durationTime` is the length of a season in days, and `interValTime` that of the pause after it.
Answer TellRaidSeason(const Line&) {
    UserRaidPassData& pass = SeasonPasses().RaidPassData();
    if (pass.startTimeInTick <= 0) return {};
    pass.seasonId = std::max(pass.seasonId, 1);
    const DateTime now = ServerConfigManager::instance()->Now(), start(pass.startTimeInTick);
    return Format(
        "Update Remain time:\n + Start time: {0}\n + Duration: {1}\n + Interval: {2}\n"
        " + Current time: {3}\n + Delta time: {4}\n + Season: {5}\n + Next Season time: {6}\n"
        " + Remain time: {7}",
        start.ToText("o"), pass.durationTime, pass.interValTime, now.ToText("o"), (now - start).TotalDays(),
        pass.seasonId, DaysOf(pass.SeasonEnd() - pass.startTimeInTick),
        DaysOf(SeasonPasses().RemainTime_RaidPass()));
}

// The number of the present season, counted from the first start. 0 if the dates make no sense.
int SeasonOn(const QueryEventResponse& schedule) {
    const UserRaidPassData& pass = SeasonPasses().RaidPassData();
    const auto start = DateTime::Parse(schedule.starttime());
    const double days = pass.durationTime + pass.interValTime;  // a season and the pause after it
    if (!start || days <= 0) return 0;
    return engine::ToInt(std::ceil((ServerConfigManager::instance()->Now() - *start).TotalDays() / days));
}

Answer LogRaidCalendar(const Line&) {
    QueryEventCommand(engine::ToText(EventID::BATTLEPASS_RAIDBOSS))
        .SendCommand([](int code, const QueryEventResponse& schedule) {
            const bool hasFailed = code != HttpCommands::kAnswered || schedule.retcode() != SUCCESS;
            FastPlay::instance()->Answer(
                hasFailed ? "--->Failed Get RaidPass Event From Server!!!!"
                          : Format("Server config:\n + Start time: {0}\n + Duration: {1}\n + Interval: {2}\n"
                                   " + Season ID: {3}\n + Remain time: {4}\n",
                                   schedule.starttime(), schedule.durationdays(), schedule.intervaldays(),
                                   SeasonOn(schedule), DaysOf(SeasonPasses().RemainTime_RaidPass())));
        });
    return {};
}

// Changes one of the dates on the server: "StartTime", "DurationDays" or "IntervalDays".
Answer SetRaidCalendar(std::string_view what, const std::string& value) {
    SetConfigCommand(Format("ConfigRaidPassAndroid.{0}", what), value)
        .SendCommand([](int code, const SetConfigResponse& answer) {
            FastPlay::instance()->Answer(code == HttpCommands::kAnswered && answer.retcode() == SUCCESS
                                             ? "---> Set config successfully"
                                             : "---> Failed Get RaidPass Event From Server!!!!");
        });
    return {};
}

Answer SetRaidStart(const Line& line) {
    const std::string start = line.Text(1) + " " + line.Text(2);
    return DateTime::Parse(start) ? SetRaidCalendar("StartTime", start) : Answer(kWrongFormat);
}

// The command -rpass_set_end only checks the date's format, because the server has no setting for the end: it
// follows from the start and the duration.
Answer CheckRaidEnd(const Line& line) { return DateTime::Parse(line.Text(1)) ? Answer() : kWrongFormat; }

}  // namespace

Family Passes() {
    using enum Rule;
    using enum Count;
    return {
        {"-qpass_exp", {Guarded}, GainQuestExp, Needed, "Add EXP QuestPass Failed!!! "},
        {"-rpass_exp", {Guarded}, GainRaidExp, Needed, "Add EXP RaidPass Failed!!! "},
        {"-qpass_reset", {}, ResetQuestPass},
        {"-rpass_reset", {}, ResetRaidPass},
        {"-qpass_remain", {Guarded}, SetQuestSeconds},
        {"-qpass_season", {Strict}, JumpToQuestSeason, AtLeast},
        {"-rpass_update_remain", {}, TellRaidSeason},
        {"-rpass_log_config", {}, LogRaidCalendar},
        {"-rpass_set_start", {Text, Text}, SetRaidStart},
        {"-rpass_set_duration",
         {GuardedDecimal},
         [](const Line& line) { return SetRaidCalendar("DurationDays", line.Text(1)); }},
        {"-rpass_set_interval",
         {GuardedDecimal},
         [](const Line& line) { return SetRaidCalendar("IntervalDays", line.Text(1)); }},
        {"-rpass_set_end", {Text}, CheckRaidEnd},
    };
}

}  // namespace Orvale::Commands
