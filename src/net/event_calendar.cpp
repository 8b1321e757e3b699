#include "net/event_calendar.h"

#include <algorithm>
#include <cmath>

#include "config/tables/liveops/config_event_calendar.h"
#include "config/tables/screens/config_username.h"
#include "engine/core/random.h"
#include "engine/text/format.h"
#include "net/fhash.h"
#include "net/messages/command.pb.h"
#include "net/messages/queryEventRequest.pb.h"
#include "net/messages/queryEventResponse.pb.h"
#include "net/messages/updateScoreRequest.pb.h"
#include "net/messages/updateScoreResponse.pb.h"
#include "net/network_infos.h"

namespace Orvale {

using engine::DateTime, engine::TimeSpan;
using Player = EventCalendar::Player;

namespace {

// ---- Dates

// One of the times that an event comes.
struct Occurrence {
    const ConfigEventCalendarRecord* row = nullptr;
    int number = 0;  // counted from 0
    DateTime start, end;
};

DateTime DaysAfter(const DateTime& date, float days) {
    return date + TimeSpan::FromDays(static_cast<double>(days));
}

// The occurrence that runs now, or else the next one. If the event comes only once, the result may be in the
// past.
Occurrence OccurrenceAt(const ConfigEventCalendarRecord& row, const DateTime& now) {
    const auto occurrence = [&](int number) {
        const DateTime start = DaysAfter(row.FirstDay, row.everyDays * static_cast<float>(number));
        return Occurrence{&row, number, start, DaysAfter(start, row.lengthDays)};
    };
    const bool comesOnce = row.everyDays <= 0;
    if (comesOnce || now < row.FirstDay) return occurrence(0);
    const auto lastBegun =
        static_cast<int>((now - row.FirstDay).TotalDays() / static_cast<double>(row.everyDays));
    return occurrence(lastBegun).end > now ? occurrence(lastBegun) : occurrence(lastBegun + 1);
}

QueryEventResponse MessageOf(const Occurrence& occurrence, const DateTime& now) {
    const ConfigEventCalendarRecord& row = *occurrence.row;
    QueryEventResponse event;
    event.set_retcode(SUCCESS);
    event.set_eventname(engine::Format("{0}_{1}", row.eventName, occurrence.number + 1));
    event.set_season(occurrence.number + 1);  // players count from 1
    // With `keepsFirstDay` the event is a pass, whose seasons are counted from the very first start.
    event.set_starttime(
        (row.keepsFirstDay ? row.FirstDay : occurrence.start).ToText(NetworkInfos::kTimeFormat));
    event.set_endtime(occurrence.end.ToText(NetworkInfos::kTimeFormat));
    event.set_durationdays(row.lengthDays);
    // The days from the end to the next start.
    event.set_intervaldays(std::max(row.everyDays - row.lengthDays, 0.0f));
    event.set_remaindays(static_cast<float>((occurrence.end - now).TotalDays()));
    event.set_usebundle(row.useBundle);
    event.set_excludeversion(row.excludeVersion);
    event.set_eventform(row.eventForm);
    event.set_eventtheme(row.eventTheme);
    return event;
}

// ---- The leaderboard. A score is the number of battles that a player has won in the event.

constexpr int kPlayersOnBoard = 600;
constexpr int kTop = 10;            // the best players, whose names are shown
constexpr float kMostBattles = 50;  // the highest score that an invented player can reach

// Makes the player's rivals, who don't exist. The random numbers depend only on the name of the event. So the
// same players are there each time, and their scores grow until the event ends.
std::vector<Player> InventedPlayers(const UpdateScoreRequest& question, const DateTime& now,
                                    const ConfigUsername& names) {
    const auto start = DateTime::Parse(question.eventstart()), end = DateTime::Parse(question.eventend());
    if (!start || !end || *end <= *start || names.records.empty()) return {};
    const float passed =
        std::clamp(static_cast<float>((now - *start).TotalDays() / (*end - *start).TotalDays()), 0.0f, 1.0f);
    engine::RandomSource random(static_cast<std::uint32_t>(Fhash::hash(question.eventid(), /*seed=*/0)));
    std::vector<Player> players;
    for (int i = 0; i < kPlayersOnBoard; ++i) {
        constexpr float kFewAreGood = 2.5f;  // with a higher exponent, fewer players reach high scores
        const float lastScore = 1 + (kMostBattles - 1) * std::pow(random.Value(), kFewAreGood);
        // After this part of the event, the score no longer grows.
        const float stopsAfter = random.Range(0.6f, 1.0f);
        const std::string& name = names.records[random.Range(0, names.count())]->name;
        players.push_back({engine::Format("player-{0}", i),
                           engine::Format("{0}{1}", name, random.Range(1, 100)),
                           std::floor(lastScore * std::min(passed / stopsAfter, 1.0f))});
    }
    return players;
}

}  // namespace

std::string EventCalendar::Answer(const QueryEventRequest& question, const DateTime& now) const {
    std::vector<Occurrence> occurrences;  // only events that run or will come
    for (const ConfigEventCalendarRecord* row : events)
        if (row->eventType == question.eventtype())
            if (const Occurrence occurrence = OccurrenceAt(*row, now); occurrence.end > now)
                occurrences.push_back(occurrence);
    std::ranges::stable_sort(occurrences, {}, &Occurrence::start);
    if (question.requestall()) {
        QueryAllEventResponse all;
        all.set_retcode(SUCCESS);
        for (const Occurrence& occurrence : occurrences) *all.add_eventdata() = MessageOf(occurrence, now);
        return all.SerializeAsString();
    }
    QueryEventResponse none;
    none.set_retcode(FAIL);
    return (occurrences.empty() ? none : MessageOf(occurrences.front(), now)).SerializeAsString();
}

std::string EventCalendar::Answer(const UpdateScoreRequest& question, const DateTime& now,
                                  const std::vector<Player>& others) const {
    std::vector<Player> board = InventedPlayers(question, now, names);
    board.insert(board.end(), others.begin(), others.end());
    std::ranges::stable_sort(board, std::greater(), &Player::score);
    // Among players with the same score, the player is the first. So he overtakes a rival as soon as he has
    // the rival's score.
    const auto place =
        std::ranges::find_if(board, [&](const Player& rival) { return rival.score <= question.score(); });
    const int rank = static_cast<int>(place - board.begin()) + 1;
    board.insert(place, {question.userid(), question.username(), question.score()});

    // The answer also gives the score that the player needs for a better reward (`nextscore`):
    // - Each of the best ten ranks has its own reward, so he needs the score of the next better rank.
    // - Further down, several ranks share a reward. `rankmarks` has the last rank for each reward, so the
    //   next better mark counts.
    int nextRank = 0;
    for (const int mark : question.rankmarks())
        if (rank > kTop && mark < rank) nextRank = std::max(nextRank, mark);
    const bool hasNoMark = nextRank == 0;
    if (hasNoMark) nextRank = std::max(rank - 1, 1);  // for the best player, this is his own rank

    UpdateScoreResponse answer;
    answer.set_retcode(SUCCESS);
    answer.set_boardid(question.eventid());
    answer.set_rank(rank);
    answer.set_score(question.score());
    answer.set_nextscore(board[nextRank - 1].score);
    for (int i = 0; i < std::min(kTop, static_cast<int>(board.size())); ++i) {
        answer.add_topuserid(board[i].id);
        answer.add_topusername(board[i].name);
        answer.add_topscore(board[i].score);
    }
    return answer.SerializeAsString();
}

}  // namespace Orvale
