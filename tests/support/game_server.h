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

// All servers that the game can ask, on this machine and for its developers: docs/server.md. It believes
// every id that it is told, as the protocol proves none, and listens on 127.0.0.1 only.
class GameServer {
public:
    // Keeps saves, mails and the like in a file; without one, as long as it lives.
    explicit GameServer(const std::string& file = ":memory:");
    ~GameServer();

    // What a game has to know to find it, with an account and an install id.
    ServerSettings Settings() const;
    // Games that start from now on, also in other processes, know it; with an account of this name.
    void Announce(const std::string& account = "Developer");

    // ---- What it holds. Texts go into a statement as bound values only.
    using Cell = std::variant<std::int64_t, std::string>;
    using Row = std::vector<std::string>;
    std::vector<Row> Ask(const char* statement, const std::vector<Cell>& values = {});
    // For who begins: a mail, the gift code HELLO, and the save of a player who is far ahead under each
    // account that has none.
    void AddSamples();
    void SetTime(std::string now);  // as "2025/03/05 12:00:00"; empty: the machine's

    // ---- How it misbehaves. A question is the name of a command, such as "LOGIN", or the last word of a
    // path: "time", "country", "users", "inbox", "readed", "collected" or "updateinbox".
    enum class Trouble {
        None,
        Late,
        Silent,
        BreaksOff,
        NotFound,
        Error,
        OtherPage,
        Rubbish,
        Nothing,
        NoContent
    };
    void Plan(const std::string& question, std::vector<Trouble> next);  // one each time, then none
    int TimesAsked(const std::string& question);
    std::vector<std::string> Asked();

private:
    using Call = engine::test::LocalServer::Call;

    void Serve(const Call& call);
    void Answer(const Call& call, const std::string& question, const std::string& body);
    std::string AnswerCommand(int command, const std::string& message);
    std::string AnswerPath(const Call& call, const std::vector<std::string>& path);
    std::string Now();
    engine::DateTime UtcNow();
    std::string Mails(const std::string& user);

    std::recursive_mutex mutex;
    sqlite3* database = nullptr;
    std::string time, usualSave;
    ConfigEventCalendar events;
    ConfigUsername names;
    std::map<std::string, std::vector<Trouble>> troubles;
    std::vector<std::string> asked;
    engine::TemporaryFolder folder;
    engine::test::LocalServer server;
};

}  // namespace Orvale::test
