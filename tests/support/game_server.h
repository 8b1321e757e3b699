#pragma once

#include <initializer_list>
#include <map>
#include <mutex>
#include <string>
#include <variant>
#include <vector>

#include "config/tables/liveops/config_event_calendar.h"
#include "config/tables/screens/config_username.h"
#include "engine/data/files.h"
#include "engine/test/local_server.h"
#include "net/network_infos.h"

struct sqlite3;

namespace Orvale::test {

// Answers everything that the game asks its servers. Tests and developers run it on their own machine
// (docs/server.md). The protocol has no passwords, so the server believes every user id that a game sends.
// Therefore it listens on 127.0.0.1 only.
class GameServer {
public:
    // Keeps saves, mails, scores and gift codes in this SQLite file. Without a file name they are lost when
    // the server ends.
    explicit GameServer(const std::string& file = ":memory:");
    ~GameServer();

    // The settings with which a game finds this server, with an account and an install id.
    ServerSettings Settings() const;
    // Lets all games that start from now on use this server and this account, also in processes that this one
    // starts.
    void Announce(const std::string& account = "Developer");

    // ---- Contents of the database

    // Runs an SQL statement, and gives the rows of its result. `values` replace the question marks in the
    // statement. Never put a value into the text of the statement.
    using Cell = std::variant<std::int64_t, std::string>;
    using Row = std::vector<std::string>;
    std::vector<Row> Ask(const char* statement, const std::vector<Cell>& values = {});
    // Adds something to try out: a mail and the gift code HELLO. Accounts without a save get the save of a
    // player who is far ahead.
    void AddSamples();
    void SetTime(std::string now);  // such as "2025/03/05 12:00:00"; an empty text for the machine's own time

    // ---- Faults of the server, for tests. A question is the name of a command, such as "LOGIN", or the last
    // word of a path: "time", "country", "users", "inbox", "readed", "collected" or "updateinbox".
    enum class Trouble {
        None,
        Late,       // the right answer, after 0.3 seconds
        Silent,     // no answer until the game hangs up
        BreaksOff,  // the connection ends in the middle of the answer
        NotFound,   // the status 404
        Error,      // the status 500, with a reason
        OtherPage,  // a web page that asks for a login, as in the network of a hotel
        Rubbish,    // bytes that are no message
        Nothing,    // an empty answer that claims success
        NoContent   // the status 204, without an answer
    };
    // The next answers to this question get these troubles, one each. Later answers are right again.
    void Plan(const std::string& question, std::vector<Trouble> next);
    int TimesAsked(const std::string& question);
    std::vector<std::string> Asked();  // all questions so far, in order

private:
    using Call = engine::test::LocalServer::Call;

    void Serve(const Call& call);
    // Notes the question and sends this answer, or the fault that is planned for the question.
    void Answer(const Call& call, const std::string& question, const std::string& body);
    // These two do what a question asks, and give the text of the answer.
    std::string AnswerCommand(int command, const std::string& message);
    std::string AnswerPath(const Call& call, const std::vector<std::string>& path);
    std::string Now();
    engine::DateTime UtcNow();
    std::string Mails(const std::string& user);  // as JSON

    std::recursive_mutex mutex;  // the server answers in threads of its own
    sqlite3* database = nullptr;
    std::string time;            // the time that SetTime has set; empty for the machine's own time
    std::string usualSave;       // the save that accounts without one get; empty if they get none
    ConfigEventCalendar events;  // a table for EventCalendar, as is `names`
    ConfigUsername names;
    std::map<std::string, std::vector<Trouble>> troubles;  // by question; see Plan
    std::vector<std::string> asked;                        // see Asked
    engine::TemporaryFolder folder;                        // for the settings file that Announce writes
    engine::test::LocalServer server;
};

}  // namespace Orvale::test
