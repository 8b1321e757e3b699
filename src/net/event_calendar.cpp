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

struct Occurrence {  // of an event that comes again and again
    const ConfigEventCalendarRecord* row = nullptr;
    int number = 0;
    DateTime start, end;
};

DateTime DaysAfter(const DateTime& date, float days) {
    return date + TimeSpan::FromDays(static_cast<double>(days));
}

// The one at this time, else the next. What comes only once may be over.
Occurrence OccurrenceAt(const ConfigEventCalendarRecord& row, const DateTime& now) {
    const auto occurrence = [&](int number) {
        const DateTime start = DaysAfter(row.FirstDay, row.everyDays * static_cast<float>(number));
        return Occurrence{&row, number, start, DaysAfter(start, row.lengthDays)};
    };
    if (row.everyDays <= 0 || now < row.FirstDay) return occurrence(0);
    const auto number =
        static_cast<int>((now - row.FirstDay).TotalDays() / static_cast<double>(row.everyDays));
    return occurrence(number).end > now ? occurrence(number) : occurrence(number + 1);
}

QueryEventResponse MessageOf(const Occurrence& occurrence, const DateTime& now) {
    const ConfigEventCalendarRecord& row = *occurrence.row;
    QueryEventResponse event;
    event.set_retcode(SUCCESS);
    event.set_eventname(engine::Format("{0}_{1}", row.eventName, occurrence.number + 1));
    event.set_season(occurrence.number + 1);
    event.set_starttime(
        (row.keepsFirstDay ? row.FirstDay : occurrence.start).ToText(NetworkInfos::kTimeFormat));
    event.set_endtime(occurrence.end.ToText(NetworkInfos::kTimeFormat));
    event.set_durationdays(row.lengthDays);
    event.set_intervaldays(std::max(row.everyDays - row.lengthDays, 0.0f));
    event.set_remaindays(static_cast<float>((occurrence.end - now).TotalDays()));
    event.set_usebundle(row.useBundle);
    event.set_excludeversion(row.excludeVersion);
    event.set_eventform(row.eventForm);
    event.set_eventtheme(row.eventTheme);
    return event;
}

// ---- Scores: how many battles are won

constexpr int kPlayersOnBoard = 600, kTop = 10;
constexpr float kMostBattles = 50;

// Players who don't exist: the same ones for an event whenever it is asked, and further on as time goes by.
std::vector<Player> InventedPlayers(const UpdateScoreRequest& question, const DateTime& now,
                                    const ConfigUsername& names) {
    const auto start = DateTime::Parse(question.eventstart()), end = DateTime::Parse(question.eventend());
    if (!start || !end || *end <= *start || names.records.empty()) return {};
    const float passed =
        std::clamp(static_cast<float>((now - *start).TotalDays() / (*end - *start).TotalDays()), 0.0f, 1.0f);
    engine::RandomSource random(static_cast<std::uint32_t>(Fhash::hash(question.eventid(), 0)));
    std::vector<Player> players;
    for (int i = 0; i < kPlayersOnBoard; ++i) {
        const float reaches = 1 + (kMostBattles - 1) * std::pow(random.Value(), 2.5f),
                    ends = random.Range(0.6f, 1.0f);
        const std::string& name = names.records[random.Range(0, names.count())]->name;
        players.push_back({engine::Format("player-{0}", i),
                           engine::Format("{0}{1}", name, random.Range(1, 100)),
                           std::floor(reaches * std::min(passed / ends, 1.0f))});
    }
    return players;
}

}  // namespace

std::string EventCalendar::Answer(const QueryEventRequest& question, const DateTime& now) const {
    std::vector<Occurrence> occurrences;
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
    // The player stands before those who have as many: who reaches the next score has its rank.
    const auto place =
        std::ranges::find_if(board, [&](const Player& one) { return one.score <= question.score(); });
    const int rank = static_cast<int>(place - board.begin()) + 1;
    board.insert(place, {question.userid(), question.username(), question.score()});

    // The next better rank that counts: the highest mark below his, and on the top of the board each rank.
    int next = 0;
    for (const int mark : question.rankmarks())
        if (rank > kTop && mark < rank) next = std::max(next, mark);
    if (next == 0) next = std::max(rank - 1, 1);

    UpdateScoreResponse answer;
    answer.set_retcode(SUCCESS);
    answer.set_boardid(question.eventid());
    answer.set_rank(rank);
    answer.set_score(question.score());
    answer.set_nextscore(board[next - 1].score);
    for (int i = 0; i < std::min(kTop, static_cast<int>(board.size())); ++i) {
        answer.add_topuserid(board[i].id);
        answer.add_topusername(board[i].name);
        answer.add_topscore(board[i].score);
    }
    return answer.SerializeAsString();
}

}  // namespace Orvale
