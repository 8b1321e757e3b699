// Commands for the short-time event, which players know as the Outbreak: its dates on the server, and scores
// of invented players for its leaderboard.
#include "config/config_manager.h"
#include "config/tables/liveops/config_event_short_time_rewards.h"
#include "core/build_info.h"
#include "debug/cheats/fast_play.h"
#include "debug/commands/command.h"
#include "engine/core/random.h"
#include "engine/core/timer.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "net/game_server_commands.h"
#include "net/messages/command.pb.h"
#include "net/messages/queryEventResponse.pb.h"
#include "net/messages/updateScoreResponse.pb.h"

namespace Orvale::Commands {

namespace {

constexpr auto kWrongScore = "Input user data error";

Answer LogEventConfig(const Line&) {
    QueryEventCommand("EVENT_SHORT_TIME").SendCommand([](int code, const QueryEventResponse& event) {
        const bool isGood = code == HttpCommands::kAnswered && event.retcode() == SUCCESS;
        FastPlay::instance()->Answer(
            !isGood
                ? "--->Failed Get Event Short Time From Server!!!!"
                : engine::Format("Server config:\n + Event name: {0}\n + Start time: {1}\n + End time: {2}\n"
                                 " + Bundle: {3}\n + Theme: {4}\n",
                                 event.eventname(), event.starttime(), event.endtime(), event.usebundle(),
                                 event.eventtheme()));
    });
    return {};
}

// The score of an invented player, which is sent to the server's leaderboard.
struct ForeignScore {
    std::string user, country;
    bool pays = false;  // whether the player has paid for something
    int score = 0;

    void Send() const {
        const auto& event = EventShortTimeController::Instance->CurEvent;
        const float purchasedMoney = pays ? 1 : 0;
        UpdateScoreCommand("ANDROID", BuildInfo::BuildVersion, user, /*username=*/"", purchasedMoney, event,
                           static_cast<float>(score), country,
                           ConfigManager::instance()->ConfigESTLeaderboard.Get()->GetListRankMarks())
            .SendCommand([](int, const UpdateScoreResponse&) {});
    }
};

bool HasEvent() {
    const auto& event = EventShortTimeController::Instance;
    return event && !event->CurEvent.EventName.empty();
}

bool IsKindOfPlayer(const std::string& word) { return word == "pay" || word == "free"; }

// -insert_leaderboard NAME SCORE COUNTRY pay|free
Answer InsertScore(const Line& line) {
    const ForeignScore score{.user = std::string(engine::Trim(line.Text(1))),
                             .country = std::string(engine::Trim(line.Text(3))),
                             .pays = line.Text(4) == "pay",
                             .score = engine::ToInt(line.Decimal(2))};
    if (!HasEvent()) return {};
    if (score.score < 1 || score.user.empty() || score.country.empty() || !IsKindOfPlayer(line.Text(4)))
        return kWrongScore;
    score.Send();
    return {};
}

// -addrange_leaderboard COUNT NAME LEAST-MOST COUNTRY pay|free sends a score for each of COUNT players, whose
// names are NAME_1, NAME_2 and so on. The scores are random numbers between LEAST and MOST.
Answer InsertScores(const Line& line) {
    constexpr float kSecondsBetween = 0.08f;  // so that the server doesn't get all scores at once
    const int count = line.Int();
    const auto range = engine::Split(line.Text(3), "-");
    const auto bound = [&](std::size_t index) {
        return index < range.size() ? engine::ParseInt(range[index]).value_or(0) : 0;
    };
    const int least = bound(0), most = bound(1);
    ForeignScore score{.country = std::string(engine::Trim(line.Text(4))), .pays = line.Text(5) == "pay"};
    if (!HasEvent()) return {};
    const std::string prefix(engine::Trim(line.Text(2)));
    if (count < 2 || prefix.empty() || least < 1 || least >= most || score.country.empty() ||
        !IsKindOfPlayer(line.Text(5)))
        return kWrongScore;
    for (int i = 1; i <= count; ++i) {
        score.user = engine::Format("{0}_{1}", prefix, i);
        score.score = engine::Random::Range(least, most);
        engine::Timer::After(kSecondsBetween * static_cast<float>(i), [score] {
            if (HasEvent()) score.Send();
        });
    }
    return {};
}

}  // namespace

Family ShortTimeEvent() {
    return {{"-eshorttime_log_config", {}, LogEventConfig},
            {"-insert_leaderboard", {Rule::Text, Rule::StrictDecimal, Rule::Text, Rule::Text}, InsertScore},
            {"-addrange_leaderboard",
             {Rule::Strict, Rule::Text, Rule::Text, Rule::Text, Rule::Text},
             InsertScores}};
}

}  // namespace Orvale::Commands
