// Which events come without a server, and with the development server, which tells the same.
#include <gmock/gmock.h>

#include "engine/test/game.h"
#include "liveops/short_time/config_event_short_time_first_record.h"
#include "net/event_calendar.h"
#include "net/game_server_commands.h"
#include "net/messages/command.pb.h"
#include "net/messages/queryEventRequest.pb.h"
#include "net/messages/queryEventResponse.pb.h"
#include "net/messages/updateScoreRequest.pb.h"
#include "net/messages/updateScoreResponse.pb.h"
#include "net/network_infos.h"
#include "tests/support/game_server.h"
#include "tests/support/real_game.h"

namespace Orvale::test {
namespace {

using engine::DateTime;

class Calendar : public testing::Test {
protected:
    Calendar() {
        events.LoadFromString(
            "eventType\teventName\tfirstDay\tlengthDays\teveryDays\tkeepsFirstDay\tuseBundle\texcludeVersion"
            "\teventForm\teventTheme\n"
            "A\tWheel\t2025-01-06\t3\t7\tFalse\tW\t\t\t\n"
            "A\tBox\t2025-01-10\t2\t0\tFalse\tB\t\t\t\n"
            "Pass\tSeason\t2025-01-06\t13\t14\tTrue\t\t\t\t\n");
        names.LoadFromString("id\tname\n1\tann\n2\tbob\n");
    }

    QueryEventResponse Ask(const char* type, const char* day) {
        QueryEventRequest question;
        question.set_eventtype(type);
        QueryEventResponse answer;
        answer.ParseFromString(EventCalendar{events, names}.Answer(
            question, DateTime::Parse(day)->WithKind(engine::TimeKind::Utc)));
        return answer;
    }

    ConfigEventCalendar events;
    ConfigUsername names;
};

TEST_F(Calendar, TellsTheRunningEventElseTheNext) {
    const std::tuple<const char*, const char*, const char*> days[] = {
        {"2025-01-01", "Wheel_1", "2025/01/06 00:00:00"},
        {"2025-01-07", "Wheel_1", "2025/01/06 00:00:00"},
        {"2025-01-08 23:59:59", "Wheel_1", "2025/01/06 00:00:00"},
        {"2025-01-09", "Box_1", "2025/01/10 00:00:00"},
        {"2025-01-12", "Wheel_2", "2025/01/13 00:00:00"},
        {"2026-01-06", "Wheel_53", "2026/01/05 00:00:00"}};
    for (const auto& [day, name, start] : days) {
        EXPECT_EQ(Ask("A", day).eventname(), name) << day;
        EXPECT_EQ(Ask("A", day).starttime(), start) << day;
    }
    EXPECT_EQ(Ask("Unknown", "2025-01-07").retcode(), FAIL);
}

TEST_F(Calendar, CountsSeasonsFromTheFirstDay) {
    const auto season = Ask("Pass", "2025-02-05");
    EXPECT_EQ(season.starttime(), "2025/01/06 00:00:00");
    EXPECT_EQ(season.season(), 3);
    EXPECT_EQ(season.durationdays(), 13);
    EXPECT_EQ(season.intervaldays(), 1);
}

TEST_F(Calendar, RanksThePlayerAmongOthersWhoAdvance) {
    UpdateScoreRequest question;
    question.set_eventid("Outbreak_3");
    question.set_eventstart("2025/01/06 00:00:00");
    question.set_eventend("2025/01/10 00:00:00");
    question.set_userid("me");
    question.set_score(12);
    for (const int mark : {1, 2, 3, 10, 50, 100}) question.add_rankmarks(mark);
    const auto ask = [&](const char* day) {
        UpdateScoreResponse answer;
        answer.ParseFromString(EventCalendar{events, names}.Answer(question, *DateTime::Parse(day)));
        return answer;
    };
    const auto early = ask("2025-01-06 12:00"), late = ask("2025-01-09"), over = ask("2025-03-01");
    EXPECT_LT(early.rank(), late.rank());
    EXPECT_LE(late.rank(), over.rank());
    EXPECT_EQ(over.SerializeAsString(), ask("2025-01-11").SerializeAsString())
        << "it stands when the event is over";
    EXPECT_GE(over.nextscore(), 12);
    EXPECT_EQ(over.topscore_size(), 10);
    EXPECT_GE(over.topscore(0), over.topscore(9));

    for (int score = 1; score < 60; ++score) {
        question.set_score(static_cast<float>(score));
        const auto before = ask("2025-01-09");
        int promised = before.rank() - 1;
        for (const int mark : {10, 50, 100})
            if (before.rank() > mark) promised = mark;
        question.set_score(before.nextscore());
        EXPECT_LE(ask("2025-01-09").rank(), std::max(promised, 1)) << score;
    }
}

TEST_F(Calendar, IsTheSameFromTheDevelopmentServer) {
    GameServer server;
    server.SetTime("2025/03/05 12:00:00");
    RealGame game("mission11");
    game.GoToMap();
    const auto ask = [&] {
        std::string told;
        QueryAllEventCommand("EVENT_LUCKY_WHEEL").SendCommand([&](int, const QueryAllEventResponse& answer) {
            for (const auto& event : answer.eventdata())
                told += event.eventname() + " " + event.starttime() + "\n";
        });
        game.RunUntil([&] { return !told.empty(); }, "the events");
        return told;
    };
    const std::string alone = ask();
    NetworkInfos::Servers() = server.Settings();
    EXPECT_EQ(ask(), alone);
    EXPECT_EQ(server.TimesAsked("QUERY_EVENT"), 1);
}

}  // namespace
}  // namespace Orvale::test
