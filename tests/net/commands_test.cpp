// The questions to the game server, and a server that misbehaves in every way that one can.
#include <gmock/gmock.h>

#include "engine/net/web_request.h"
#include "liveops/short_time/config_event_short_time_first_record.h"
#include "net/fhash.h"
#include "net/game_server_commands.h"
#include "net/messages/claimRedeemCodeResponse.pb.h"
#include "net/messages/command.pb.h"
#include "net/messages/getServerTimeResponse.pb.h"
#include "net/messages/loginResponse.pb.h"
#include "net/messages/queryEventResponse.pb.h"
#include "net/messages/updateScoreResponse.pb.h"
#include "net/network_infos.h"
#include "tests/support/game_server.h"
#include "tests/support/real_game.h"

using namespace Orvale;
using test::GameServer, test::RealGame;
using Trouble = GameServer::Trouble;

namespace {

class Commands : public testing::Test {
protected:
    // The code and the answer; fails when there are two.
    template <class Response, class Command>
    std::pair<int, Response> Ask(const Command& command) {
        std::vector<std::pair<int, Response>> answers;
        bool isWithinCall = true;
        command.SendCommand([&](int code, const Response& answer) {
            EXPECT_FALSE(isWithinCall);
            answers.emplace_back(code, answer);
        });
        isWithinCall = false;
        game.RunUntil([&] { return !answers.empty(); }, "an answer");
        game.Run(0.5f);
        EXPECT_EQ(answers.size(), 1u);
        return answers.at(0);
    }

    GameServer server;
    RealGame game{"mission11"};
};

}  // namespace

TEST(Fhash, MixesEachRestOfAGroupInItsOwnWay) {
    const std::pair<std::string, int> cases[] = {
        {"", 2113930321},     {"a", 1213478405},     {"ab", -1497930143},          {"abc", -794975568},
        {"abcd", -702286477}, {"abcde", -597012018}, {"\x80\xff\x90", -1601970636}};
    for (const auto& [bytes, value] : cases) EXPECT_EQ(Fhash::hash(bytes, 7), value) << bytes;
    EXPECT_EQ(Fhash::hash("", -1), -306708360);
}

TEST_F(Commands, TellApartWhatBecameOfThem) {
    game.GoToMap();
    NetworkInfos::Servers() = server.Settings();
    *HttpCommands::waitTime = 0.5f;
    server.SetTime("2025/03/05 12:00:00");
    const std::pair<Trouble, int> cases[] = {{Trouble::None, 1},        {Trouble::Late, 1},
                                             {Trouble::Nothing, 1},     {Trouble::NoContent, -2},
                                             {Trouble::Silent, 902},    {Trouble::BreaksOff, 902},
                                             {Trouble::NotFound, 902},  {Trouble::Error, 902},
                                             {Trouble::OtherPage, 902}, {Trouble::Rubbish, 902}};
    for (const auto& [trouble, code] : cases) {
        server.Plan("LOGIN", {trouble});
        const auto [result, answer] = Ask<LoginResponse>(LoginCommand("1"));
        EXPECT_EQ(result, code) << int(trouble);
        EXPECT_EQ(answer.retcode(), trouble == Trouble::None || trouble == Trouble::Late ? SUCCESS : FAIL);
    }
}

TEST_F(Commands, AreAnsweredByTheGameWithoutAServer) {
    game.GoToMap();
    EXPECT_EQ(Ask<GetServerTimeResponse>(GetServerTimeCommand()).second.servertime().substr(0, 10),
              "2025/03/05");
    const auto [code, event] = Ask<QueryEventResponse>(QueryEventCommand("EVENT_GACHA_BOX"));
    EXPECT_EQ(code, 1);
    EXPECT_EQ(event.retcode(), FAIL);
    EXPECT_EQ(Ask<ClaimRedeemCodeResponse>(ClaimRedeemCodeCommand("HELLO")).first, 902);
    EXPECT_TRUE(server.Asked().empty());
}

TEST_F(Commands, CarryEventsAndScores) {
    game.GoToMap();
    NetworkInfos::Servers() = server.Settings();
    server.Ask(
        "insert into events values ('ELO', '{\"eventName\":\"One\"}'), ('ELO', '{\"eventName\":\"Two\"}')");
    const auto all = Ask<QueryAllEventResponse>(QueryAllEventCommand("ELO")).second;
    ASSERT_EQ(all.eventdata_size(), 2);
    EXPECT_EQ(all.eventdata(1).eventname(), "Two");

    const ConfigEventShortTimeFirstRecord event{.EventName = "Spring"};
    server.Ask("insert into scores values ('Spring', 'x', 'Other''); drop table scores; --', 90)");
    const auto board =
        Ask<UpdateScoreResponse>(UpdateScoreCommand("ANDROID", "1", "me", "Me", 0, event, 20, "DE", {1, 10}))
            .second;
    EXPECT_EQ(board.rank(), 2);
    EXPECT_EQ(board.score(), 20);
    EXPECT_EQ(board.nextscore(), 90);
    EXPECT_EQ(board.topusername_size(), 2);
}

TEST_F(Commands, GoOutOnlyOnSafeWays) {
    const std::pair<const char*, const char*> cases[] = {
        {"", ""},
        {"http://game.example.com/api", "https://game.example.com/api"},
        {"game.example.com", "https://game.example.com"},
        {"http://127.0.0.1:80/api", "http://127.0.0.1:80/api"},
        {"http://127.0.0.1.example.com/", "https://127.0.0.1.example.com/"}};
    for (const auto& [address, url] : cases) EXPECT_EQ(NetworkInfos::SafeUrl(address), url);
}
