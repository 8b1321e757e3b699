// The questions to the game server, and a server that misbehaves in every way that one can.
#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sqlite3.h>
#include <sys/socket.h>

#include <chrono>
#include <cstdlib>
#include <limits>
#include <thread>

#include "engine/core/random.h"
#include "engine/data/files.h"
#include "engine/net/web_request.h"
#include "engine/text/text.h"
#include "liveops/passes/pass_system.h"
#include "liveops/short_time/config_event_short_time_first_record.h"
#include "meta/mail/mail_box_controller.h"
#include "net/fhash.h"
#include "net/game_server_commands.h"
#include "net/messages/claimRedeemCodeResponse.pb.h"
#include "net/messages/command.pb.h"
#include "net/messages/getServerTimeResponse.pb.h"
#include "net/messages/loginResponse.pb.h"
#include "net/messages/queryEventResponse.pb.h"
#include "net/messages/updateScoreRequest.pb.h"
#include "net/messages/updateScoreResponse.pb.h"
#include "net/network_infos.h"
#include "tests/support/game_server.h"
#include "tests/support/real_game.h"

using namespace Orvale;
using test::GameServer, test::RealGame;
using Trouble = GameServer::Trouble;

namespace {

// The code and the answer; fails when there are two.
template <class Response, class Command>
std::pair<int, Response> AskFrom(RealGame& game, const Command& command) {
    // Keeps every answer and not just the last, so that a callback called twice is noticed.
    std::vector<std::pair<int, Response>> answers;
    bool isWithinCall = true;
    command.SendCommand([&](int code, const Response& answer) {
        // An answer must not arrive while SendCommand is still running. Callers may then finish
        // their own preparations after the call.
        EXPECT_FALSE(isWithinCall);
        answers.emplace_back(code, answer);
    });
    isWithinCall = false;
    game.RunUntil([&] { return !answers.empty(); }, "an answer");
    // Half a second more for a second answer that should not come.
    game.Run(0.5f);
    EXPECT_EQ(answers.size(), 1u);
    return answers.at(0);
}

// The server is declared before the game and so outlives it, and requests still open at the end
// find it there. Ask needs only the type of the answer, as the command's type follows from the
// argument.
class Commands : public testing::Test {
protected:
    template <class Response, class Command>
    std::pair<int, Response> Ask(const Command& command) {
        return AskFrom<Response>(game, command);
    }

    GameServer server;
    RealGame game{"mission11"};
};

}  // namespace

TEST(Fhash, MixesEachRestOfAGroupInItsOwnWay) {
    // Lengths from zero to five, and three bytes above 127. Those would become negative numbers if
    // they were widened as signed characters, and give another result.
    const std::pair<std::string, int> cases[] = {
        {"", 2113930321},     {"a", 1213478405},     {"ab", -1497930143},          {"abc", -794975568},
        {"abcd", -702286477}, {"abcde", -597012018}, {"\x80\xff\x90", -1601970636}};
    for (const auto& [bytes, value] : cases) EXPECT_EQ(Fhash::hash(bytes, 7), value) << bytes;
    // The second argument counts even without any bytes: 7 and -1 give different values for the
    // empty text.
    EXPECT_EQ(Fhash::hash("", -1), -306708360);
}

TEST_F(Commands, TellApartWhatBecameOfThem) {
    game.GoToMap();
    // From here on commands go to the test server. Without this line the game answers them itself,
    // as the next test shows.
    NetworkInfos::Servers() = server.Settings();
    *HttpCommands::waitTime = 2;
    server.SetTime("2025/03/05 12:00:00");
    // 1 stands for an answer that came, even late or empty, -2 for one without content, and 902
    // for everything that broke on the way or could not be read.
    const std::pair<Trouble, int> cases[] = {{Trouble::None, 1},        {Trouble::Late, 1},
                                             {Trouble::Nothing, 1},     {Trouble::NoContent, -2},
                                             {Trouble::Silent, 902},    {Trouble::BreaksOff, 902},
                                             {Trouble::NotFound, 902},  {Trouble::Error, 902},
                                             {Trouble::OtherPage, 902}, {Trouble::Rubbish, 902}};
    for (const auto& [trouble, code] : cases) {
        server.Plan("LOGIN", {trouble});
        const auto [result, answer] = Ask<LoginResponse>(LoginCommand("1"));
        EXPECT_EQ(result, code) << int(trouble);
        // An empty answer has code 1 and still says FAIL, so a caller has to look at both before
        // he believes in a success.
        EXPECT_EQ(answer.retcode(), trouble == Trouble::None || trouble == Trouble::Late ? SUCCESS : FAIL);
    }
}

TEST_F(Commands, AreAnsweredByTheGameWithoutAServer) {
    game.GoToMap();
    // Only the date is compared, because the clock goes on while the question is answered.
    EXPECT_EQ(Ask<GetServerTimeResponse>(GetServerTimeCommand()).second.servertime().substr(0, 10),
              "2025/03/05");
    const auto [code, event] = Ask<QueryEventResponse>(QueryEventCommand("EVENT_GACHA_BOX"));
    EXPECT_EQ(code, 1);
    EXPECT_EQ(event.retcode(), FAIL);
    // A code cannot be judged without a server, so this fails as a lost connection does, while the
    // event above is answered with a plain FAIL.
    EXPECT_EQ(Ask<ClaimRedeemCodeResponse>(ClaimRedeemCodeCommand("HELLO")).first, 902);
    // Proves that none of the three questions went out.
    EXPECT_TRUE(server.Asked().empty());
}

TEST_F(Commands, CarryEventsAndScores) {
    game.GoToMap();
    NetworkInfos::Servers() = server.Settings();
    // Two events under one key: the answer must carry both, in the order in which they were
    // entered.
    server.Ask(
        "insert into events values ('ELO', '{\"eventName\":\"One\"}'), ('ELO', '{\"eventName\":\"Two\"}')");
    const auto all = Ask<QueryAllEventResponse>(QueryAllEventCommand("ELO")).second;
    ASSERT_EQ(all.eventdata_size(), 2);
    EXPECT_EQ(all.eventdata(1).eventname(), "Two");

    const ConfigEventShortTimeFirstRecord event{.EventName = "Spring"};
    // The doubled quote is SQL for a single one, so the stored name itself contains a quote and a
    // statement. It must be treated as mere text on its way to the board.
    server.Ask("insert into scores values ('Spring', 'x', 'Other''); drop table scores; --', 90)");
    const auto board =
        Ask<UpdateScoreResponse>(UpdateScoreCommand("ANDROID", "1", "me", "Me", 0, event, 20, "DE", {1, 10}))
            .second;
    // 20 points stand behind the 90 already there: second place, 90 as the next score to reach,
    // and two names on the board.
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

// ---- The server for developers

// What nobody should send: forged, cut, huge. It answers the next question as if nothing had been.
TEST(DevelopersServer, OutlastsAnyRequest) {
    GameServer server;
    const auto port =
        static_cast<std::uint16_t>(std::stoi(server.Settings().SERVER_LOGIC_DEV_NEW.substr(17)));
    // Writes to a bare socket, because requests broken on purpose need full control over each
    // byte.
    const auto send = [&](const std::string& text) {
        const int connection = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port)};
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        EXPECT_EQ(connect(connection, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
        for (std::size_t sent = 0; sent < text.size();) {
            // May take only part of the text, hence the loop. MSG_NOSIGNAL turns a connection
            // closed by the server into an error result, where a signal would otherwise end the
            // whole test program.
            const ssize_t count = ::send(connection, &text[sent], text.size() - sent, MSG_NOSIGNAL);
            if (count <= 0) break;
            sent += static_cast<std::size_t>(count);
        }
        // Tells the server that nothing more will come, so a request cut short ends there instead
        // of being waited for.
        shutdown(connection, SHUT_WR);
        std::string answer(100, 0);
        // The first 100 bytes are enough for the status line. recv returns -1 on an error, which
        // becomes an empty answer here and not a huge size.
        answer.resize(std::max<ssize_t>(recv(connection, answer.data(), answer.size(), 0), 0));
        close(connection);
        return answer;
    };
    const auto post = [&](const std::string& path, const std::string& body) {
        return send("POST " + path + " HTTP/1.1\r\nContent-Length: " + std::to_string(body.size()) +
                    "\r\n\r\n" + body);
    };
    const auto command = [&](CmdId id, const std::string& message) {
        std::string body;
        // A command begins with two numbers of four bytes, its id and the hash of its message,
        // highest byte first: 258 would go out as 0, 0, 1, 2.
        for (const std::int32_t number :
             {std::int32_t{id}, Fhash::hash(message, server.Settings().HASH_KEY_COMMAND)})
            for (int shift = 24; shift >= 0; shift -= 8) body += static_cast<char>(number >> shift);
        return post("/api", body + message);
    };
    UpdateScoreRequest score;
    score.set_score(20);
    // Places that no board has, up to both ends of int, where a careless plus or minus one would
    // overflow.
    for (const int mark : {std::numeric_limits<int>::min(), -1, 0, 1, std::numeric_limits<int>::max()})
        score.add_rankmarks(mark);
    EXPECT_THAT(command(UPDATE_SCORE, score.SerializeAsString()), testing::HasSubstr("200 OK"));

    send("x\r\n\r\n");
    send("GET /half");
    // Too large even for 64 bits, so reading the length must cope with overflow.
    send("POST /api HTTP/1.1\r\nContent-Length: 99999999999999999999\r\n\r\nx");
    // 100000 open brackets would take a parser that calls itself for each one just as deep.
    post("/functions/inbox/collected/me", R"({"list_inbox": )" + std::string(100000, '['));
    post("/functions/inbox", "{}");
    post("/" + std::string(1000000, '/'), std::string(1000000, 'x'));
    // A fixed seed gives the same requests in each run, so a failure can be repeated.
    engine::RandomSource random(7);
    const std::string whole = score.SerializeAsString() + "spring" + std::string(50, 1);
    for (int i = 0; i < 1000; ++i) {
        std::string message = whole.substr(0, random.Range(0, static_cast<int>(whole.size())));
        for (char& byte : message)
            if (random.Range(0, 8) == 0) byte = static_cast<char>(random.Range(0, 256));
        // Three of four go out as commands, hashed after the damage, so the hash fits and the
        // server gets as far as reading the message. The fourth puts the same bytes into both path
        // and body.
        i % 4 ? command(static_cast<CmdId>(random.Range(0, 40)), message)
              : post("/functions/inbox/x/" + message, message);
    }
    // The real check: after all this the server still runs and answers an ordinary question.
    EXPECT_THAT(command(GET_SERVER_TIME, ""), testing::HasSubstr("200 OK"));
}

// The commands of docs/server.md, as they stand there.
TEST(DevelopersServer, TakesWhatItsPageSays) {
    const engine::TemporaryFolder folder;
    // The page is found by a relative path, so the test has to run in the folder that contains
    // docs.
    const std::string file = folder.Path() + "/server.db", page = engine::ReadFile("docs/server.md").value();
    GameServer server(file);
    server.SetTime("2025/03/05 12:00:00");  // there are days between two seasons
    server.AddSamples();
    int count = 0;
    // The line break in the search keeps out any sqlite3 in the middle of a line. The step at the
    // end moves off the command just found, or the search would find it forever.
    for (std::size_t at = 0; (at = page.find("\nsqlite3 ", at)) != page.npos; ++at, ++count) {
        // A command lasts until its block closes or the next one begins, whichever is first. If
        // nothing more is found, npos is the larger number and loses.
        const std::size_t end = std::min(page.find("\n```", at), page.find("\nsqlite3 ", at + 1));
        const std::string text =
            engine::Replace(page.substr(at, end - at), "build/dev/server.db", "'" + file + "'");
        // Runs in a real shell on the file the server already has open, as a developer would do
        // it. Zero means success.
        EXPECT_EQ(std::system(text.c_str()), 0) << text;
    }
    // Fails when a command is added to the page or no longer recognised. Without it, a loop that
    // finds nothing would pass.
    EXPECT_EQ(count, 3);

    server.Announce();
    RealGame game("mission11", R"({"SessionId": 2})");
    game.GoToMap();
    game.RunUntil(
        [] {
            // Exactly one: a mail that is delivered twice is as wrong as none.
            return std::ranges::count(MailBoxController::instance()->MailDatas, "Hello",
                                      &MailBoxData::tittle) == 1;
        },
        "the mail");
    EXPECT_EQ(AskFrom<ClaimRedeemCodeResponse>(game, ClaimRedeemCodeCommand("SPRING")).second.retcode(),
              SUCCESS);
    const auto event = AskFrom<QueryEventResponse>(game, QueryEventCommand("BATTLEPASS_RAIDBOSS")).second;
    EXPECT_EQ(event.eventname(), "Spring");
    EXPECT_EQ(event.retcode(), SUCCESS);
    // The event passes through the game's own reading of its times, and some time must be left on
    // the day set above.
    PassSystem::instance()->RaidPassData().CheckDataEvent(event);
    EXPECT_GT(PassSystem::instance()->RemainTime_RaidPass(), 0);
}

// As two first starts at once do.
TEST(DevelopersServer, WaitsWhileAnotherWritesTheSameFile) {
    const engine::TemporaryFolder folder;
    const std::string file = folder.Path() + "/server.db";
    sqlite3* other = nullptr;
    ASSERT_EQ(sqlite3_open(file.c_str(), &other), SQLITE_OK);
    // An exclusive transaction keeps other connections from writing to the file until the commit.
    ASSERT_EQ(sqlite3_exec(other, "begin exclusive", nullptr, nullptr, nullptr), SQLITE_OK);
    // Has to be a thread of its own, since the server's constructor below may be held up by the
    // lock. It closes the connection as well, and the jthread is joined at the end of the test.
    std::jthread ending([other] {
        std::this_thread::sleep_for(std::chrono::milliseconds(300));
        sqlite3_exec(other, "commit", nullptr, nullptr, nullptr);
        sqlite3_close(other);
    });
    GameServer server(file);
    server.AddSamples();
    // Exactly one row: the server has waited for the lock, made its tables and entered the samples
    // once.
    EXPECT_EQ(server.Ask("select code from codes"), std::vector<GameServer::Row>{{"HELLO"}});
}
